#pragma once

#include "game/core/TextManager.h"
#include "game/core/scenes/SceneName.h"
#include "game/player/TutorialDataManager.h"
#include "game/ui/navigation/NavigationController.h"
#include "tests/game/ui/stack/StackTest.h"
#include "tests/support/Players.h"

/// The demo player in a bare lobby, from which every place can be reached.
class NavigationTest : public StackTest {
protected:
    NavigationTest() {
        AllowMissingContent(); // blank screens stand in for the places, and hear no arguments
        for (const char* name : {"UIPvP",
                                 "UIPvP3vs3",
                                 "UIShop_popup",
                                 "UIShop_TradeToken",
                                 "UIGuild",
                                 "UIRecruit",
                                 "UIGacha",
                                 "UIWorkshop_Main",
                                 "UICollection",
                                 "UIBag",
                                 "UILustrelPass",
                                 "UIPhantomTower",
                                 "UIAstrone_Dungeon",
                                 "UIEvent",
                                 "UILobby_Change",
                                 "UITest",
                                 "UINotice",
                                 "UIHelp",
                                 "UISetting",
                                 "UITeam_Main",
                                 "UIItemInfo",
                                 "UIContentsUnlock"})
            content.AddCopy(name);

        Instantiate(TemplateFrom(R"({ "NavigationController": {}, "ContentNoticeController": {} })"), stage.services);
        MessageManager::Instance()->AddListener(MessageID::Call_Info_UserData,
                                                {stage.services, [this](MessageID, const Any&, const Any&) {
                                                     Send(MessageID::Event_Info_UserData, user);
                                                 }});
        EnterScene(SceneName::LobbyScene);
        stage.Open("UILobby");
    }

    /// Only the navigation is told: the scene stays as it is.
    void EnterScene(SceneName name) {
        stage.services->GetComponentInChildren<NavigationController>()->DirectMessage(MessageID::Call_Scene_Load,
                                                                                      nullptr, name);
    }

    /// Until the curtain is open and the input free, which every request must come to.
    void Settle() {
        stage.Settle();
        EXPECT_TRUE(StepUntil([&] { return !IsCovered(); })) << "the screen stays covered";
        stage.Settle();
    }

    bool IsCovered() const { return stage.scene->FindDescendant("ScreenFx")->IsActive(); }

    /// Expects that this text, and no other, has been toasted since the last call.
    void ExpectToast(const String& key) {
        EXPECT_THAT(_toasts.Payloads(MessageID::Call_Popup_ShowToast),
                    testing::ElementsAre(Any(TextManager::GetText(key))))
            << key;
        _toasts.Clear();
    }

    const Ref<Data_User> user = DemoPlayer();
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();

private:
    BusLog _toasts{MessageID::Call_Popup_ShowToast};
};
