/*
 * Declares the popup of past productions, with its list, its slots and the entry that travels
 * between them. The entry carries plain texts and numbers, so a slot needs no packet to draw
 * itself. It stands outside the slot class so that the list, which is declared first, can name it;
 * the slot then takes it over under the short name Info.
 */
#pragma once

#include "game/ui/controls/SendButton.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
class UICommonCharacterSlot;
class UICommonRewardSlot;

namespace Network {
class ResearchHeroResultInfo;
}

/// A past production: who came, and for which materials.
class UIRecruitLatestListSlot_Info : public Object {
public:
    String ZovurariName;
    String ZovurariResourceKey;
    int ZovurariGrade = 0;
    int FactionID = 0; // the item
    int FactionMaterial = 0;
    // These three stay 0 for a base material that was not spent.
    int BaseMaterial1 = 0;
    int BaseMaterial2 = 0;
    int BaseMaterial3 = 0;
    // Building the list from the history leaves this at 1.
    int ZovurariAvatar = 1;
};

/// The latest productions, of which the player may take one as a recipe.
class UIRecruitLatestList : public UIListVertical {
public:
    static constexpr float SlotStart_X = 490;
    static constexpr float SlotStart_Y = -62.5f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 107;
    // One slot to a line, which is why the horizontal spacing is 0.
    static constexpr int ListLine = 1;

    Ref<GameObject> EmptyNotice;

    /// Opens the popup. Characters without a row are left out.
    static void Open(const List<Ref<Network::ResearchHeroResultInfo>>& history);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    // An empty list is valid and brings up the notice.
    void CreateSlots(const List<Ref<UIRecruitLatestListSlot_Info>>& infos);
};

// Draws one entry; a tap offers it as a recipe.
class UIRecruitLatestListSlot : public UIListItemBase {
public:
    using Info = UIRecruitLatestListSlot_Info;

    Ref<UICommonCharacterSlot> CharacterSlot;
    Ref<Image> FactionMaterialIcon;
    Ref<Label> FactionMaterial;
    Ref<UICommonRewardSlot> BaseMaterial1Slot;
    Ref<UICommonRewardSlot> BaseMaterial2Slot;
    Ref<UICommonRewardSlot> BaseMaterial3Slot;
    Ref<Label> BaseMaterial1;
    Ref<Label> BaseMaterial2;
    Ref<Label> BaseMaterial3;
    Ref<Label> InfoText;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};

/// Marks the popup.
class UIRecruitLatestListWindow : public Component {};

// Needs no code of its own: the base is given the message to send.
class UIRecruitLatestList_Button_Close : public SendButton<UIRecruitLatestList_Button_Close, MessageID::Call_UI_Pop> {};
