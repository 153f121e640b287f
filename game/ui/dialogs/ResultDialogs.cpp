/*
 * Three dialogs that turn a list of results into slots and then show themselves through the base
 * class. The grind and training dialogs reuse the children already in their containers and switch
 * off the spare ones, so those containers limit how much can appear. The production dialog instead
 * creates one slot for each result. In all three the callback is stored first and the slots are
 * filled before the dialog is shown.
 */
#include "game/ui/dialogs/ResultDialogs.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/Identifiers.h"
#include "game/screens/characters/skills/UILabSkillTrainingCompleteSlot.h"
#include "game/screens/workshop/UIWorkshopZovurariPieceSlot.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

void PopupDialog_GrindResult::AwakeImpl() {
    PopupDialogBase::AwakeImpl();
    ConfirmWith({YesButton});
}

void PopupDialog_GrindResult::Show(const Map<int, Map<int, int>>& resultInfos, const PopupResult& callBack) {
    _callBack = callBack;
    for (const Ref<GameObject>& slot : Slots->GetChildren()) slot->SetActive(false);
    // Slots and Items are walked with one index, so the shorter one sets the limit: five children
    // and four items give room for four results.
    const int room = std::min(Slots->GetChildCount(), Items.Count());
    int index = 0;
    for (const auto& [currency, counts] : resultInfos) {
        for (const auto& [item, count] : counts) {
            // This leaves only the inner loop. The outer one goes on, but index stays at room, so
            // each further currency stops at its first item.
            if (index == room) break;
            Slots->GetChild(index)->SetActive(true);
            Items[index++]->Set(currency, item, count);
        }
    }
    PopupDialogBase::Show();
}

void PopupDialog_ZovurariProductionComplete::AwakeImpl() {
    PopupDialogBase::AwakeImpl();
    ConfirmWith({OkButton});
}

void PopupDialog_ZovurariProductionComplete::Show(const String& title, const String& yesText,
                                                  const List<Ref<UIWorkshopZovurariPieceSlot_SlotInfo>>& slotInfo,
                                                  const PopupResult& callBack) {
    _callBack = callBack;
    Title->SetText(title);
    OkText->SetText(yesText);
    // Slots from an earlier show have to go first, or the new ones would be added to them.
    Content->DestroyChildren();
    for (const Ref<UIWorkshopZovurariPieceSlot::SlotInfo>& made : slotInfo)
        Instantiate<UICommonRewardSlot>(SlotObject, Content)
            ->Set(made->New ? ID_Currency::Zovurari : ID_Currency::ZovurariAvatar, made->ZovurariID, 0);
    PopupDialogBase::Show();
}

void PopupDialog_SkillTrainingComplete::AwakeImpl() {
    PopupDialogBase::AwakeImpl();
    ConfirmWith({OkButton});
}

void PopupDialog_SkillTrainingComplete::Show(const String& title, const String& yesText,
                                             const List<Ref<Data_Skill_Zovurari>>& completeSkillList,
                                             const PopupResult& callBack) {
    _callBack = callBack;
    Title->SetText(title);
    for (int index = 0; index < Content->GetChildCount(); ++index) {
        const Ref<GameObject> row = Content->GetChild(index);
        // With five rows and two finished skills, rows 0 and 1 are filled and rows 2 to 4 are
        // switched off. Skills beyond the last row are not shown.
        row->SetActive(completeSkillList.HasIndex(index));
        // The row was just switched by HasIndex, so being active also means that the index is
        // valid for the list.
        if (row->IsActive()) row->GetComponent<UILabSkillTrainingCompleteSlot>()->Set(completeSkillList[index]);
    }
    PopupDialogBase::Show();
}
