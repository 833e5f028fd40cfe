/*
 * Declares the functions that read a SimulationCity to answer an EvaluationReportBroadcast. They
 * share one signature, so a caller can keep them behind a single function pointer type. City and
 * request come in by const reference, and the answers leave through the vector that the caller
 * owns. Both types are only forward declared here, so code that looks inside them has to include
 * their headers itself.
 */
#pragma once

#include <vector>

#include "core/actions/evaluation_parameters.h"

namespace Velmora {

class SimulationCity;
struct EvaluationReportBroadcast;

// What a city answers when conditions ask how things stand. Each function appends to the payloads.
namespace CityReports {

using Payloads = std::vector<EvaluationParameters>;

void GenerateReachMetricsReports(const SimulationCity& city, const EvaluationReportBroadcast& request,
                                 Payloads& payloads);
void GenerateOwnColorMetricsReports(const SimulationCity& city, const EvaluationReportBroadcast& request,
                                    Payloads& payloads);
void GenerateNeedExchangeReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                                Payloads& payloads);
void FillOwnElementsReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                           Payloads& payloads);
void FillSupplyNeedsReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                           Payloads& payloads);
void FillFullRentReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                        Payloads& payloads);
void FillPlacedElementsReport(const SimulationCity& city, const EvaluationReportBroadcast& request,
                              Payloads& payloads);

}  // namespace CityReports

}  // namespace Velmora
