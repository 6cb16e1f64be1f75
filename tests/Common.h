#pragma once
// Compiled once for all tests.
#include <gtest/gtest.h>

#include "engine/base/Common.h"
