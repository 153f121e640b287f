#pragma once

#include "engine/object/Map.h"
#include "game/core/GameTypes.h"
#include "game/core/bus/MessageListener.h"

class Animator;
class BattleCharacter;
class BattleCharacterSpine;
class Label;
class Msg_BattleCharacterText;
class ObjectSpawnPool;

/// A number or a word that pops up on a fighter, and goes back to its pool when its clip is over.
class BattleCharacterText : public Component {
public:
    enum class Type_StartPos { Head, Body };

    Ref<::Animator> Animator; // its object is all that shows
    Ref<Label> Text;
    Type_StartPos StartPos = Type_StartPos::Head;
    bool Trace = false; // follows the fighter

    void Set(Type_BattleText textType, const Ref<BattleCharacter>& target, const String& text,
             const Ref<ObjectSpawnPool>& pool);

protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    void Place();

    Ref<ObjectSpawnPool> _pool;
    Ref<BattleCharacterSpine> _target;
    bool _enable = false;
};

/// Shows the floating texts; those that one fighter gets in one frame come one after the other.
class BattleCharacterTextController : public MessageListener {
public:
    using Type_Text = Type_BattleText;

    /// With the name of a `Type_Text` behind it, a template of the pool on the same object.
    static constexpr char ObjectName[] = "UIInGameText_";

    /// Five parents, one for each family of texts.
    List<Ref<Transform>> SortTrasnforms;

    /// Gives `delay` back.
    float CreateText(const Ref<Msg_BattleCharacterText>& msgData, float delay);
    Task ShowText(Ref<BattleCharacterText> text, Type_Text textType, Ref<BattleCharacter> target, String textValue,
                  Ref<ObjectSpawnPool> pool, float delay);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void SpawnText(Type_Text textType, const Ref<BattleCharacter>& target, const String& textValue, float delay);

    Ref<ObjectSpawnPool> _pool;
    Map<Ref<BattleCharacter>, List<Ref<Msg_BattleCharacterText>>> _textVisibleDic;
    Map<Type_Text, Ref<Transform>> _sortTransforms;
};
