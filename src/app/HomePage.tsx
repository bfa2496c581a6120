import HomeIndexPage from '@/home/HomeIndexPage';

/** The first screen after signing in. */
export default function HomePage() {
  return <HomeIndexPage />;
}
