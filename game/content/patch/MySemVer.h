#pragma once

#include "game/content/patch/SemVersion.h"

/// The conditions of the version list, such as `lt(v, '1.0.5') || eq(v, '1.0.8')`.
class MySemVer {
public:
    static Ref<SemVersion> Parse(const String& v);

    /// A condition that is malformed, or whose value is no flag, does not hold.
    static bool TestConditionVer(const Ref<SemVersion>& v, const String& cond);
    static bool TestConditionStr(const String& v, const String& cond);

    /// One call within a condition; an unknown name gives false. Throws for fewer than two arguments.
    static bool EvalFunc(const String& name, const List<Any>& args);

    // A text that is no version counts as one below all others.
    static bool OP_IsEqual(const Ref<SemVersion>& left, const String& strR);
    static bool OP_NotEqual(const Ref<SemVersion>& left, const String& strR);
    static bool OP_LessThan(const Ref<SemVersion>& left, const String& strR);
    static bool OP_LessEqual(const Ref<SemVersion>& left, const String& strR);
    static bool OP_GreatThan(const Ref<SemVersion>& left, const String& strR);
    static bool OP_GreatEqual(const Ref<SemVersion>& left, const String& strR);
};
