#pragma once

#include "engine/object/Map.h"
#include "game/screens/story/Conversation.h"

/// The data of the scripted scenes. A line that cannot be read is logged and left out.
class StoryManager : public Object {
public:
    /// The first use loads the data.
    static Ref<StoryManager> Instance();
    StoryManager();

    /// Loads the data unless that has been done.
    void Init();

    Ref<Conversation_Scenario> GetScenario(const String& key) const;
    /// Logs a key that has no line.
    Ref<Conversation_Text> GetScriptText(const String& key) const;
    /// None for a picture that needs no placing.
    Ref<Story_Position> GetStory_Position(const String& key) const;

    /// Takes the editor's placements instead of those loaded.
    void InitPosition(const Map<String, Ref<Story_Position>>& listNew);

private:
    void InitScenarioList();
    void InitScriptList();
    void InitStoryPosition();

    Map<String, Ref<Conversation_Scenario>> _listScenario;
    Map<String, Ref<Conversation_Text>> _listText;
    Map<String, Ref<Story_Position>> _posList;
    bool _isInit = false;
};
