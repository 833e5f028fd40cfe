#pragma once

#include "engine/base/date_time.h"

namespace Velmora {

struct GameStoreRequirementsStaticData;

// The windows that requirements name by date, by days of the week or by days of the month. All in UTC.
namespace CalendarWindows {

// Of the window that is open, else of the next one; a dated window has only one. DateTime::Min when the row's
// texts can't be read.
DateTime StartTime(const GameStoreRequirementsStaticData& requirement, DateTime now);
bool IsOpen(const GameStoreRequirementsStaticData& requirement, DateTime now);  // not at its very ends

DateTime EndOf(DateTime start, TimeSpan duration);  // stays within the calendar

}  // namespace CalendarWindows
}  // namespace Velmora
