#pragma once

#include <initializer_list>
#include <source_location>
#include <string>

/// Announces one error line that holds all of these texts. The test fails if it never comes, as it does on any error
/// line that was not announced: an error that the engine guards against cannot hide.
void ExpectError(std::initializer_list<std::string> texts,
                 std::source_location place = std::source_location::current());

inline void ExpectError(std::string text, std::source_location place = std::source_location::current()) {
    ExpectError({std::move(text)}, place);
}

/// A text, resource or animation that code asks for in vain is an error line "Missing: ...", unless the test is about
/// just that, or about made-up data, and says so here.
void AllowMissingContent();

void BeginLogWatch();
void EndLogWatch();
