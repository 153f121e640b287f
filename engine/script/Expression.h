#pragma once

#include "engine/object/Any.h"

/// Conditions that come as text: `not old(v) and (is(v, 'a') || is(v, 'b'))`.
///
/// They are made of texts in single quotes, numbers, true and false, parameters, calls, parentheses and the operators
/// `!`, `&&` and `||`, also written `not`, `and` and `or`. Both sides of an operator are always evaluated.
class Expression {
public:
    using Functions = Callback<Any(const String& name, const List<Any>& arguments)>;

    /// Throws `FormatError` for a malformed text, an unknown parameter and an operator on something that is no flag.
    static Any Evaluate(const String& text, const Map<String, Any>& parameters, const Functions& functions);
};
