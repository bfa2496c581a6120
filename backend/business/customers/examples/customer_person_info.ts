/*
 * Turns the persons of the story into released basic data, with the birth date and gender read
 * from the identity number so that they can't contradict it.
 */
import { persons, standInOf } from '@backend/story/customers';
import { released, userId } from '@backend/story/records';
import { birthDayIn } from '@/core/identityNumber';

/**
 * Index 16 is the 17th digit of the identity number, odd for men and even for women. The fields
 * not named here are gathered in person.
 */
export const examples = persons.map(({ id, number, name, english, identity, roles, manager, ...person }) =>
  released(
    id,
    {
      custId: number,
      custName: name,
      custEngName: english,
      custRole: [...roles],
      typeCertify: '10',
      idNum: identity,
      gender: Number(identity[16]) % 2 ? 'male' : 'Female',
      birthDate: birthDayIn(identity),
      nation: 'CHN',
      cellNum: person.telephone,
      detailAdd: person.address,
      location: person.location,
      primaryMG: userId(manager),
      assistMG: userId(standInOf(manager)),
      prohibitedRelationship: '0',
      _isValidate: true,
    },
    { by: manager, on: -person.known, schemaUniqueCode: 'personBasicInfo' },
  ),
);
