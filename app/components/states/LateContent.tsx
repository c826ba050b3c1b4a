/** Holds the place of content that still loads and may turn out to be empty. What is below it stays out of view for a moment. */
export const LateContent = () => <span className="latecontent" hidden />;
