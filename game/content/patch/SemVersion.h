#pragma once

#include "engine/object/Any.h"

/// A version written as major[.minor[.patch]][-prerelease][+build].
class SemVersion : public Object {
public:
    int Major = 0;
    int Minor = 0;
    int Patch = 0;
    String Prerelease;
    String Build;

    /// None for any other text, also for one with blanks around it.
    static Ref<SemVersion> Parse(const String& text);

    /// Negative, 0 or positive. A prerelease or a build ranks below the bare version, and none below everything.
    static int Compare(const Ref<SemVersion>& left, const Ref<SemVersion>& right);
};
