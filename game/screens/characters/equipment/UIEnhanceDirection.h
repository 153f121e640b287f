#pragma once

#include "engine/task/Task.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/ui/controls/SendButton.h"

class Data_Affiliation_Rune;
class Label;
class Skeleton;
class TrackEntry;
class UICharacterInfo_Equipment_Slot;
class UIWorkshopAffiliationRune;

/// Plays the server's verdict on an enhancement, an enchant or the study of a rune. The screens below keep their old
/// figures until it sends `Event_EnhanceDirection_End`, which it does once, even if it is closed early.
class UIEnhanceDirection : public MessageListener {
public:
    static constexpr char Animation_Idle[] = "Idle";
    static constexpr char Animation_Succeed[] = "Success";
    static constexpr char Animation_Fail[] = "Fail";
    static constexpr char Skin_Equipment[] = "skin01";
    static constexpr char Skin_Enchant[] = "skin02";
    static constexpr char Skin_Affiliation[] = "skin03";

    Ref<Skeleton> Front;
    Ref<Skeleton> Back;

    // The result.
    Ref<GameObject> Popup;
    Ref<GameObject> SucceedFx;
    Ref<GameObject> FailFx;
    Ref<Label> ItemName;
    Ref<Label> ResultText;
    Ref<UICharacterInfo_Equipment_Slot> EquipmentSlot;
    Ref<UIWorkshopAffiliationRune> AffiliationRune;

    // Between the two skeletons while they play.
    Ref<UICharacterInfo_Equipment_Slot> DirectionEquipmentSlot;
    Ref<UIWorkshopAffiliationRune> DirectionAffiliationRune;

    static void Open(Msg_EnhanceDirection::Type type, const Ref<Data_Equipment>& equipment, bool succeed);
    static void OpenForRune(const Ref<Data_Affiliation_Rune>& rune, bool succeed);

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Play(const Ref<Msg_EnhanceDirection>& verdict);
    void ShowSubject(const Ref<UICharacterInfo_Equipment_Slot>& slot, const Ref<UIWorkshopAffiliationRune>& rune,
                     bool forceNormalSprite);
    void TrackEntryDelegate_Complete(const Ref<TrackEntry>& trackEntry);
    Task ShowPop();

    Ref<Msg_EnhanceDirection> _currentData; // until the end has been told
};

class UIEnhanceDirection_Button_Close : public SendButton<UIEnhanceDirection_Button_Close, MessageID::Call_UI_Pop> {};
