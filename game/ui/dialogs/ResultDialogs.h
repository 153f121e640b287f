#pragma once

#include "engine/object/Map.h"
#include "engine/scene/Template.h"
#include "game/ui/dialogs/PopupDialogBase.h"

// The dialogs that list what the workshop has made.

class Data_Skill_Zovurari;
class Label;
class UICommonRewardSlot;
class UIWorkshopZovurariPieceSlot_SlotInfo;

class PopupDialog_GrindResult : public PopupDialogBase {
public:
    Ref<Button> YesButton;
    Ref<GameObject> Slots;
    List<Ref<UICommonRewardSlot>> Items; // one for each child of `Slots`

    /// Takes counts by item by kind. What finds no slot is left out.
    void Show(const Map<int, Map<int, int>>& resultInfos, const PopupResult& callBack);

protected:
    void AwakeImpl() override;
};

/// A character that the player had already shows as its token.
class PopupDialog_ZovurariProductionComplete : public PopupDialogBase {
public:
    Ref<Label> Title;
    Ref<Label> OkText;
    Ref<Button> OkButton;
    Template SlotObject;
    Ref<GameObject> Content;

    void Show(const String& title, const String& yesText,
              const List<Ref<UIWorkshopZovurariPieceSlot_SlotInfo>>& slotInfo, const PopupResult& callBack);

protected:
    void AwakeImpl() override;
};

class PopupDialog_SkillTrainingComplete : public PopupDialogBase {
public:
    Ref<Label> Title;
    Ref<Button> OkButton;
    Ref<GameObject> Content; // with a child for each skill that can be shown

    /// The button keeps the template's text.
    void Show(const String& title, const String& yesText, const List<Ref<Data_Skill_Zovurari>>& completeSkillList,
              const PopupResult& callBack);

protected:
    void AwakeImpl() override;
};
