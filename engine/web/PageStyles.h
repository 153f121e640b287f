#pragma once

#include <litehtml/litehtml.h>

namespace Internal {

// What the library that lays pages out can take of their styles. The root keeps the page's variables as attributes.

/// Passes over colours that cannot be read, as a browser does. The library would take them for black, and in a
/// background also words such as "center/cover", so that gets its colour once more. Variables that are not for all of
/// the page hide its own for these styles only.
std::string KeepPlainStyles(const std::string& styles, litehtml::element& root, bool isForAll = false);

/// The rules of a style sheet that are well-formed, also those for some screens only. The library takes ever longer
/// over a long selector and over blocks within blocks, and nothing can end it there.
std::string KeepPlainRules(const std::string& sheet, litehtml::element& root);

} // namespace Internal
