#pragma once

#include <gmock/gmock.h>

#include "engine/script/ScriptEnvironment.h"
#include "tests/engine/script/fixtures/Depot.h"

/// An environment with a market, a depot and a hero as globals of those names.
class Scripted : public testing::Test {
protected:
    Scripted() {
        scripts->SetGlobal("market", market);
        scripts->SetGlobal("depot", depot);
        scripts->SetGlobal("hero", hero);
    }

    Any Run(const String& source) { return scripts->Run(source, "test.lua"); }

    /// "Class: message" of the error that the source ends with.
    std::string FailureOf(const String& source) {
        try {
            Run(source);
            return "no error";
        } catch (const Error& error) {
            return error.ToString();
        }
    }

    Ref<ScriptEnvironment> scripts = New<ScriptEnvironment>();
    Ref<Sample::Market> market = New<Sample::Market>();
    Ref<Sample::Storage::Depot> depot = New<Sample::Storage::Depot>();
    Ref<Sample::Hero> hero = New<Sample::Hero>();
};
