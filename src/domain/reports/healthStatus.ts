/** How the back end grades a person's health. The app never works it out itself. */
export enum HealthStatusCode {
  Modelling = -1,
  TooLittleData = 0,
  Healthy = 1,
  SubHealthy = 2,
  Ill = 3,
}
