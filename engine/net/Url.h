#pragma once

#include <optional>

#include "engine/object/String.h"

/// An absolute address, taken apart.
struct Url {
    String scheme; // in lower case
    String host;   // an IPv6 address keeps its brackets
    int port = 0;  // 0 where the address names none
    String target; // the path and the query

    /// Nothing unless the text reads "scheme://host...". Spaces and non-ASCII letters in the target are escaped; the
    /// fragment and a user's name are dropped.
    static std::optional<Url> Parse(const String& text);

    /// Whether the text is an absolute http or https address.
    static bool IsHttp(const String& text);

    /// What a link on the page at `base` leads to. None unless that is an http or https address.
    static String ResolveHttp(const String& base, const String& link);

    /// For a value in a query: all but letters, digits and "-._~" becomes %XX.
    static String Escape(const String& value);

    /// The host, and the port if there is one.
    String GetAuthority() const;
    String ToString() const;
};
