/** The contract whose figures the examples of rules count with. */
export const oneContract = {
  function: 'getDocumentByCommand',
  params: {
    serviceName: 'contract',
    collectionName: 'contract_main_info',
    command: [
      { $match: { uniqueId: 'contract2' } },
      {
        $project: {
          contract: { uniqueId: '$uniqueId' },
          restRent: '$content.formData.principal',
          remainingPrincipal: '$content.formData.principal',
          annualInterestRate: '$content.formData.annualInterestRate',
        },
      },
    ],
  },
};
