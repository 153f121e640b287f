#pragma once

#include "engine/scene/Template.h"

/// A template from source text, which may use the demo's looks and templates. Its root is named "Test", and each of its
/// faults is an error line.
Template TemplateFrom(std::string_view source);
