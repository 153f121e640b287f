#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

/// Finds forbidden words in what the player has typed, whatever their case and also inside other words.
class SlangChecker : public Object {
public:
    explicit SlangChecker(const String& str = nullptr);

    /// An empty text stands for the one that was given last.
    bool CheckSlang(const String& str = nullptr);

private:
    List<String> _slangList; // in lower case
    String _targetString;
};
