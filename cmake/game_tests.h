// What game.h precompiles, for tests.
#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game.h"
