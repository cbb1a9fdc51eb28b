/*
 * Makes the desk's reporter, which only remembers the user's id.
 */
#include "engine/services/CrashReporter.h"

std::unique_ptr<CrashReporter> CrashReporter::Make() { return std::make_unique<DeskCrashReporter>(); }
