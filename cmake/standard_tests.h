// What standard.h precompiles, for tests.
#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "standard.h"
