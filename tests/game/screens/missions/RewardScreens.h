#pragma once

#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollBar.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/player/Data_User.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "tests/support/Game.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/Tables.h"

/// The fixture of the screens on which rewards are claimed, in English.
class RewardScreens : public OfflineScreen {
protected:
    using Texts = std::vector<std::string>;

    RewardScreens() { TextManager::ChangeLanguage(TextManager::Language::EN, false); }

    /// A line for each reward dialog that was asked for: "2x500 6x3", by kind and amount.
    Texts RewardDialogs() const {
        Texts dialogs;
        for (const Any& dialog : bus.Payloads(MessageID::Call_Popup_ShowDialog_Reward)) {
            std::string line;
            for (const auto& item : dialog.As<Msg_Popup_Reward>()->Rewards)
                line += fmt::format("{}{}x{}", line.empty() ? "" : " ", item->Currency, item->Count);
            dialogs.push_back(line);
        }
        return dialogs;
    }

    /// A tap that gets past the cover of a request that is open.
    void ClickMeanwhile(const String& path) {
        FindActive(path)->GetComponent<Button>()->Click();
        stage.Settle();
    }

    void CloseRewards() {
        StepSeconds(1);
        stage.Settle();
        Click({"YesButton"});
    }

    /// What `describe` says of each `Row` in view.
    template <class Row>
    Texts Describe(auto describe) const {
        Texts rows;
        for (const Ref<Row>& row : stage.scene->GetComponentsInChildren<Row>()) rows.push_back(describe(*row));
        return rows;
    }

    /// The name of the one that is switched on.
    static std::string Shown(std::initializer_list<Ref<GameObject>> faces) {
        std::string names;
        for (const Ref<GameObject>& face : faces)
            if (face->IsActive()) names += face->GetName().Str();
        return names;
    }

    static float FillOf(const Ref<UIProgressBarBase>& gauge) { return gauge->Bar->GetSize(); }

    void AnnounceChange() { Send(MessageID::Event_InfoUpdate_UserData, user); }
};
