#pragma once

#include "engine/base/date_time.h"

namespace Velmora {

namespace TimeUtils {

DateTime DeviceUtcNow();

DateTime YearOfReference();
double ToUnixTime(DateTime time);  // whole seconds; the clock face counts as UTC
DateTime FromUnixTime(double time);

}  // namespace TimeUtils

namespace DateTimeExtensions {

DateTime StartOfWeek(DateTime time, DayOfWeek startOfWeek);
DateTime StartOfDay(DateTime time);  // of unspecified kind

}  // namespace DateTimeExtensions

}  // namespace Velmora
