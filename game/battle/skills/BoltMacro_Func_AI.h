#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Map.h"
#include "game/battle/skills/MacroTypes.h"
#include "game/core/bus/MessageListener.h"
#include "game/player/PlayerTypes.h"

class BattleCharacter;
class BattleCharacterController;
class BoltMacro_Data_Card;
class BoltMacro_Data_Target;
class Data_Card;
class Data_Team_Enemy;
class Data_Team_Zovurari;
class TextAsset;
class UIBattleCardController;
class UISkillCard;

/// What a graph that plays a hand calls. The hand asks for one slot at a time, and gets exactly one answer: a blank,
/// if the graph is missing, fails or gives none.
class BoltMacro_Func_AI : public MessageListener {
public:
    enum class SlotType { SkillCard, Move, Blank };

    using SetSlotDelegate =
        Callback<void(SlotType slotType, int slot, const Ref<BattleCharacter>& target, const Ref<UISkillCard>& card)>;

    /// The rule by which a card's target was chosen, kept for choosing again.
    class SelectionTargetInfo : public Object {
    public:
        Type_AIMacro_Target TargetType;
        Type_AIMacro_Condition TargetCondition;
        int ConditionValue;
        Type_AIMacro_TargetSelection TargetSelection;
        bool Snake;
        bool Freezing;
        Ref<UISkillCard> SelectedSkillCard;

        SelectionTargetInfo(Type_AIMacro_Target targetType, Type_AIMacro_Condition targetCondition, int conditionValue,
                            Type_AIMacro_TargetSelection targetSelection, bool snake, bool freezing);

        Ref<SelectionTargetInfo> Copy() const;
    };

    /// On a new child of `parent`, together with the graph of this name.
    static Ref<BoltMacro_Func_AI> Create(const String& macroName, const Ref<GameObject>& parent);

    void Set(int groupID, int enemyGroupID, const Ref<BattleCharacterController>& characterController,
             const Ref<UIBattleCardController>& cardController, const Ref<Data_Team_Zovurari>& allyTeam,
             const Ref<Data_Team_Enemy>& enemyTeam);
    void RequestFillSlot(int slot, const SetSlotDelegate& callBack);

    /// A new target for a card that this graph has chosen, by the same rule; else none.
    Ref<BoltMacro_Data_Target> GetTarget(const Ref<Data_Card>& cardData);

    // For the graphs. `snake` lets in those who sneak, and then `freezing` those who are frozen.
    Ref<BoltMacro_Data_Target> GetTarget(Type_AIMacro_Target targetType, Type_AIMacro_Condition targetCondition,
                                         int conditionValue, Type_AIMacro_TargetSelection targetSelection, bool snake,
                                         bool freezing);
    Ref<BoltMacro_Data_Card>
    GetSkillCard(const Ref<BoltMacro_Data_Target>& target, Type_AIMacro_SkillCondition skillCondition1,
                 Type_AIMacro_SkillCondition skillCondition2, Type_AIMacro_SkillCondition skillCondition3,
                 Type_AIMacro_SkillCondition skillCondition4, Type_AIMacro_SkillCondition skillCondition5);
    void FillSlot_Card(const Ref<BoltMacro_Data_Target>& target, const Ref<BoltMacro_Data_Card>& card);
    void FillSlot_MoveOrBlank();

    /// Leaves the slot of the present request blank, if that is still open when this is called.
    Callback<void()> BlankIfUnanswered();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    bool Meets(const Ref<BattleCharacter>& candidate, Type_AIMacro_Condition condition, int conditionValue) const;
    Ref<BoltMacro_Data_Target> SelectionTarget(const List<Ref<BattleCharacter>>& targetList,
                                               Type_AIMacro_TargetSelection targetSelection) const;
    bool MoveTwinsTogether();
    void Answer(SlotType slotType, const Ref<BattleCharacter>& target, const Ref<UISkillCard>& card);

    int _groupID = 0;
    int _enemyGroupIDFlag = 0;
    int _currentSlot = -1; // while no request is open
    int _requestCount = 0;
    Ref<BattleCharacterController> _characterController;
    Ref<UIBattleCardController> _cardController;
    SetSlotDelegate _callBack;
    Ref<Data_Team_Zovurari> _allyTeam;
    Ref<Data_Team_Enemy> _enemyTeam;
    Ref<SelectionTargetInfo> _currentSelectionTargetInfo;
    Map<Ref<BattleCharacter>, int> _attackReadyEnemys; // how many cards each has picked in this team turn
    List<Ref<SelectionTargetInfo>> _aiSelectionTargetInfo;
};
