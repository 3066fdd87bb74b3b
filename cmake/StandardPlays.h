// Precompiled for played tests, behind the standard headers.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <semaphore>
#include <stop_token>
#include <thread>
