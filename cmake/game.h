// Precompiled for the rooms from messages/ on. A change to any of these headers, or to one that they include,
// rebuilds the whole game, so only what nearly every file needs belongs here.
#pragma once
#include "standard.h"

#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "core/messaging/communicator_behaviour.h"
#include "core/messaging/message.h"
#include "core/messaging/message_service.h"
#include "core/services/service_communicator_behaviour.h"
#include "engine/app/application.h"
#include "engine/base/date_time.h"
#include "engine/base/enum.h"
#include "engine/base/format.h"
#include "engine/routine/routine.h"
#include "engine/scene/component_type.h"
#include "engine/scene/field_kinds.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
