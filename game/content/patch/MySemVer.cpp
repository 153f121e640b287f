#include "game/content/patch/MySemVer.h"

#include "engine/object/Log.h"
#include "engine/script/Expression.h"

namespace {

int CompareWithText(const Ref<SemVersion>& left, const String& text) {
    const Ref<SemVersion> right = MySemVer::Parse(text);
    return right ? SemVersion::Compare(left, right) : 1;
}

} // namespace

Ref<SemVersion> MySemVer::Parse(const String& v) {
    return SemVersion::Parse(v);
}

bool MySemVer::TestConditionVer(const Ref<SemVersion>& v, const String& cond) {
    if (cond.IsEmpty()) return false;
    try {
        return Expression::Evaluate(cond, {{"v", v}}, {nullptr, EvalFunc}) == Any(true);
    } catch (const Error& error) {
        Log::Warning("MySemVer.Evaluate ex: {}, stk: {}", error.GetMessage(), error.GetStackText());
        return false;
    }
}

bool MySemVer::TestConditionStr(const String& v, const String& cond) {
    const Ref<SemVersion> version = Parse(v);
    return version && TestConditionVer(version, cond);
}

bool MySemVer::EvalFunc(const String& name, const List<Any>& args) {
    const Ref<SemVersion> left = args[0].As<SemVersion>();
    const String right = args[1].As<String>();
    if (name == "eq") return OP_IsEqual(left, right);
    if (name == "nq") return OP_NotEqual(left, right);
    if (name == "lt") return OP_LessThan(left, right);
    if (name == "le") return OP_LessEqual(left, right);
    if (name == "gt") return OP_GreatThan(left, right);
    if (name == "ge") return OP_GreatEqual(left, right);
    return false;
}

bool MySemVer::OP_IsEqual(const Ref<SemVersion>& left, const String& strR) {
    return CompareWithText(left, strR) == 0;
}

bool MySemVer::OP_NotEqual(const Ref<SemVersion>& left, const String& strR) {
    return CompareWithText(left, strR) != 0;
}

bool MySemVer::OP_LessThan(const Ref<SemVersion>& left, const String& strR) {
    return CompareWithText(left, strR) < 0;
}

bool MySemVer::OP_LessEqual(const Ref<SemVersion>& left, const String& strR) {
    return CompareWithText(left, strR) <= 0;
}

bool MySemVer::OP_GreatThan(const Ref<SemVersion>& left, const String& strR) {
    return CompareWithText(left, strR) > 0;
}

bool MySemVer::OP_GreatEqual(const Ref<SemVersion>& left, const String& strR) {
    return CompareWithText(left, strR) >= 0;
}
