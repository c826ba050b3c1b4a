/** Holds the place of late content, which may turn out to be empty. What is below it is hidden for a moment. */
export const LateContent = () => <span className="latecontent" hidden />;
