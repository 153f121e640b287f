#pragma once

#include "engine/math/Geometry.h"
#include "engine/object/Any.h"
#include "engine/object/List.h"

// The records of scripted scenes. Each is one line of a file, parted by tabs; a constructor that takes such fields
// throws a `FormatError` for what it cannot read. The scenario editor writes the same lines.

/// The kinds of step. `None` and `Emotion` make none.
enum class ProductionTag {
    None,
    Color,
    Fade,
    Move,
    Shake,
    Emotion,
    Text,
    BGM,
    SoundEffect,
    ScreenOut,
    ScreenIn,
    Delay
};

/// What a step acts on. `None` and `BGM` are no objects.
enum class TargetTag {
    None,
    Left,
    Right,
    Center,
    Background,
    TextBox,
    Camera,
    ScreenChange,
    Portrait_Left,
    Portrait_Right,
    ECG,
    BGM,
    TargetEnd
};

/// One step of a scenario. What its texts mean depends on its kind: see demo/content/README.md.
class Conversation_Sequence : public Object {
public:
    Conversation_Sequence() = default;
    explicit Conversation_Sequence(const List<String>& fields);

    int SeqId = 0;
    TargetTag TargetObjectTag = TargetTag::None;
    String ProductionKey;
    ProductionTag ProdTag = ProductionTag::None;
    String Emotion;
    String ScriptKey;
    Any Value; // a text, which a delay replaces by its seconds
    String ResourceKey;
    bool IsSkipPoint = false; // a mark for the editor
};

class Conversation_Scenario : public Object {
public:
    String ScenarioName;
    List<Ref<Conversation_Sequence>> ListSequence;
};

/// A spoken line, in the columns KO, EN, JA and TW.
class Conversation_Text : public Object {
public:
    static constexpr int ColumnCount = 4;

    /// Of the current language. CN reads the one of TW.
    static int CurrentColumn();

    Conversation_Text() = default;
    explicit Conversation_Text(const List<String>& fields);

    String Text_Key = "";
    String ResourceKey; // the speaker's picture in the log
    List<String> ListTalker;
    List<String> ListTalk;

    // Empty for a column that is not there.
    String TalkerIn(int column) const;
    String TalkIn(int column) const;
};

/// How a character's picture is placed.
class Story_Position : public Object {
public:
    Story_Position() = default;
    explicit Story_Position(const List<String>& fields);

    String Key;
    Vector3 Posistion; // added to its position
    Vector3 Scale;     // added to its size
};
