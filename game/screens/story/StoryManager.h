#pragma once

#include "engine/math/Geometry.h"
#include "engine/object/Map.h"
#include "engine/object/String.h"

/// How a character's picture is placed in scripted scenes.
class Story_Position : public Object {
public:
    String Key;
    Vector3 Posistion; // added to its position
    Vector3 Scale;     // added to its size
};

/// The data of the scripted scenes.
class StoryManager : public Object {
public:
    /// The first use loads the data.
    static Ref<StoryManager> Instance();
    StoryManager();

    /// Loads the data unless that has been done.
    void Init();

    /// None for a picture that needs no placing.
    Ref<Story_Position> GetStory_Position(const String& key) const;

private:
    void InitStoryPosition();

    Map<String, Ref<Story_Position>> _posList;
    bool _init = false;
};
