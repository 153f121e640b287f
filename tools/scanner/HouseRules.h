#pragma once

#include "tools/scanner/Survey.h"

/// Prints, as a compiler would, what in a class of the game keeps a method from being called by name or replaced.
/// False when there is any such thing.
bool CheckHouseRules(const clang::CXXRecordDecl& record, Survey& survey);
