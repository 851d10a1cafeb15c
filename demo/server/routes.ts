/*
 * Collects the route tables of the demo server's feature folders into one exported array. A table
 * such as safety or wearerControls is an object whose keys join an HTTP method and a path, as in
 * "POST demo/fall", and whose values are the handlers. No handler runs and no path is matched
 * here; control only reaches a table through whoever reads the array. The import and the list
 * entry go together: a table that is imported but not listed stays out of the array.
 */
import { account } from './account/accountRoutes'
import { agreements } from './account/agreementRoutes'
import { login } from './account/loginRoutes'
import { organization } from './account/organizationRoutes'
import { user } from './account/userRoutes'
import { clockInRanks } from './activities/clockInRankRoutes'
import { ranks } from './activities/rankRoutes'
import { activities } from './activities/routes'
import { serviceActivityRoutes } from './activities/serviceActivityRoutes'
import { storeActivityRoutes } from './activities/storeActivityRoutes'
import { marketing } from './activities/trackingRoutes'
import { aiButler } from './aiButler/routes'
import { archive } from './archive/routes'
import { science } from './articles/routes'
import { bloodFatAssessments } from './assessments/bloodFat'
import { constitutions } from './assessments/constitutionRoutes'
import { psychology } from './assessments/psychologyRoutes'
import { assessments } from './assessments/reportRoutes'
import { risks } from './assessments/riskRoutes'
import { selfChecks } from './assessments/selfCheckRoutes'
import { surveys } from './assessments/surveyRoutes'
import { careSensors } from './care/sensorRoutes'
import { careSleepReports } from './care/sleepReportRoutes'
import { bowelClockIn } from './clockIn/bowelRoutes'
import { clockInCalendar } from './clockIn/calendarRoutes'
import { clockInCards } from './clockIn/cardRoutes'
import { customClockIns } from './clockIn/customRoutes'
import { exerciseClockIn } from './clockIn/exerciseRoutes'
import { habitClockIn } from './clockIn/habitRoutes'
import { meals } from './clockIn/mealRoutes'
import { nutrientTips } from './clockIn/nutrientRoutes'
import { clockIn } from './clockIn/routes'
import { recordComparison } from './compare/recordRoutes'
import { sleepComparison } from './compare/sleepRoutes'
import { watchComparisons } from './compare/watchRoutes'
import { analyser } from './devices/analyserRoutes'
import { deviceList } from './devices/deviceListRoutes'
import { glucoseMonitor } from './devices/glucoseMonitorRoutes'
import { mattress } from './devices/mattressRoutes'
import { measurements } from './devices/measurementRoutes'
import { meterReports } from './devices/meterReportRoutes'
import { meters } from './devices/meterRoutes'
import { family } from './family/routes'
import { upload } from './files/routes'
import { home } from './home/routes'
import { appointmentRoutes } from './membership/butlers/appointmentRoutes'
import { butlerRoutes } from './membership/butlers/butlerRoutes'
import { homeServiceRoutes } from './membership/butlers/homeServiceRoutes'
import { serviceCards } from './membership/codes/serviceCardRoutes'
import { videoDoctor } from './membership/codes/videoDoctor'
import { membershipControls } from './membership/controlRoutes'
import { bankRoutes } from './membership/rights/bankRoutes'
import { equityRoutes } from './membership/rights/equityRoutes'
import { referralRoutes } from './membership/rights/referralRoutes'
import { volunteerRoutes } from './membership/rights/volunteerRoutes'
import { membership } from './membership/routes'
import { messages } from './messages/routes'
import { pay } from './pay/routes'
import { serviceOrders } from './pay/serviceOrderRoutes'
import { execRecordRoutes } from './plans/execRecords'
import { exercisePlans } from './plans/exercisePlans'
import { planRoutes } from './plans/planRoutes'
import { programmeRoutes } from './plans/programmeRoutes'
import { plans } from './plans/routes'
import { servicePlans } from './plans/servicePlans'
import { points } from './points/routes'
import { recordEntry } from './records/entryRoutes'
import { glucose } from './records/glucoseRoutes'
import { measuringPlans } from './records/measuringPlanRoutes'
import { recordReport } from './records/reportRoutes'
import { records } from './records/routes'
import { recordTrends } from './records/trendRoutes'
import { reports } from './reports/routes'
import { wearerControls } from './safety/controlRoutes'
import { safety } from './safety/routes'
import { weightCheckIn } from './scale/checkInRoutes'
import { bodyFatReports } from './scale/reportRoutes'
import { weightTrend } from './scale/trendRoutes'
import { screening } from './screening/routes'
import { signedServices } from './services/signedRoutes'
import { signing } from './services/signRoutes'
import { shareCodes } from './share/routes'
import { shopAddresses } from './shop/addressRoutes'
import { cart } from './shop/cartRoutes'
import { shopOrders } from './shop/orderRoutes'
import { shop } from './shop/routes'
import { seller } from './shop/sellerRoutes'
import { sleep } from './sleep/routes'
import { tongue } from './tongue/routes'
import { abnormalReadings } from './vitals/abnormalRoutes'
import { calibration } from './vitals/calibrationRoutes'
import { ecg } from './vitals/ecgRoutes'
import { healthIndex } from './vitals/healthIndexRoutes'
import { healthTab } from './vitals/healthTabRoutes'
import { hrv } from './vitals/hrvRoutes'
import { monitor } from './vitals/monitorRoutes'
import { pressure } from './vitals/pressureRoutes'
import { uricAcidProfile } from './vitals/uricAcidProfileRoutes'
import { firmware } from './watch/firmwareRoutes'
import { fourGSettings } from './watch/fourGSettingRoutes'
import { watchData } from './watch/routes'

/**
 * Each element stays a table of its own: the array does not merge them, so nothing at this point
 * notices two tables that define the same method and path. Keep the keys distinct across tables
 * when adding one. The entries follow the alphabet only loosely, so search for a name before
 * adding it, or it may end up listed twice. A path does not tell which table holds it either:
 * safety serves the geofence paths and also "POST user/location/getUserLocation". The mapService
 * of the safety folder is absent because it is a Hono app with its own routes, not a table of this
 * kind.
 */
export const families = [
  abnormalReadings,
  account,
  activities,
  agreements,
  analyser,
  archive,
  assessments,
  bodyFatReports,
  bowelClockIn,
  calibration,
  aiButler,
  careSensors,
  careSleepReports,
  cart,
  clockIn,
  clockInCalendar,
  clockInCards,
  clockInRanks,
  constitutions,
  customClockIns,
  nutrientTips,
  deviceList,
  ecg,
  exerciseClockIn,
  family,
  firmware,
  fourGSettings,
  glucose,
  glucoseMonitor,
  habitClockIn,
  healthIndex,
  healthTab,
  home,
  hrv,
  login,
  marketing,
  mattress,
  meals,
  measurements,
  measuringPlans,
  membership,
  appointmentRoutes,
  bankRoutes,
  butlerRoutes,
  membershipControls,
  equityRoutes,
  homeServiceRoutes,
  referralRoutes,
  volunteerRoutes,
  messages,
  meterReports,
  meters,
  monitor,
  organization,
  pay,
  execRecordRoutes,
  exercisePlans,
  planRoutes,
  plans,
  programmeRoutes,
  bloodFatAssessments,
  points,
  psychology,
  pressure,
  ranks,
  recordComparison,
  recordEntry,
  recordReport,
  records,
  recordTrends,
  reports,
  risks,
  safety,
  science,
  screening,
  selfChecks,
  serviceActivityRoutes,
  serviceCards,
  serviceOrders,
  seller,
  shareCodes,
  shop,
  shopAddresses,
  shopOrders,
  servicePlans,
  signedServices,
  signing,
  sleep,
  sleepComparison,
  storeActivityRoutes,
  tongue,
  surveys,
  upload,
  uricAcidProfile,
  user,
  videoDoctor,
  watchComparisons,
  watchData,
  wearerControls,
  weightCheckIn,
  weightTrend,
]
