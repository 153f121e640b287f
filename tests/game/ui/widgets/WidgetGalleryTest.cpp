/*
 * Dresses the common widgets, popups and dialogs with sample data and takes pictures of them, once
 * for each language. The templates at the top name the parts that the tests then look up and fill.
 * ShowWindow has to come first in a test, because Part searches the window that it makes. Each
 * picture passes through Take, which also measures the visible labels, so a translation that is
 * too long for its box fails the test.
 */
#include "engine/scene/Scenes.h"
#include "engine/text/Strings.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/Type_Navigation.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill_Zovurari.h"
#include "game/screens/workshop/UIWorkshopZovurariPieceSlot.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/PopupDialog_ItemInfo_SortCutInfo.h"
#include "game/ui/dialogs/ResultDialogs.h"
#include "game/ui/figures/UICommonIllustImage.h"
#include "game/ui/figures/UICommonMoveImage.h"
#include "game/ui/figures/UICommonSDImage.h"
#include "game/ui/stack/WindowUIName.h"
#include "game/ui/widgets/CostLabels.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"
#include "game/ui/widgets/UICommonRewardSlot.h"
#include "tests/game/ui/widgets/Widgets.h"
#include "tests/support/Players.h"

// Every common widget, and every popup and dialog that is made of them, in pictures named "widgets-...".

using enum MessageID;

namespace {

// The names behind the plus signs are the keys that Part looks up, so they have to change together
// with the tests. The reward grid is sized to fit: seven cells of 92 with six gaps of 14 make 728
// across, and two rows with one gap make 198. That gives 14 places, one for each row of Goods.
constexpr auto Slots = R"({
    "look": "Window", "title": "ui_reward",
    "/WindowHeader": {
        "+Help": { "look": "HelpButton", "anchor": "left", "margin": 470 },
        "+Currency": { "template": "UI/Widgets/CurrencyBar" },
    },
    "+Host": { "template": "UI/Widgets/SpeechNPC", "anchor": "left" },
    "+Samples": {
        "look": ["Panel", "Down"], "anchor": "fill-right", "width": 790, "gather": 0.5, "spacing": 20,
        "+Rewards": {
            "look": "Grid", "size": [728, 198], "cell": 92, "spacing": 14,
            "+Reward1..14": { "template": "UI/Widgets/RewardSlot" },
        },
        "+Characters": {
            "look": "Across", "size": [728, 104], "spacing": 18,
            "+Team": { "template": "UI/Widgets/TeamInfo" },
            "+Chosen": { "template": "UI/Widgets/CharacterSlot" },
            "+Fallen": { "template": "UI/Widgets/CharacterSlot", "size": 72 },
            "+Blank": { "template": "UI/Widgets/CharacterSlot", "size": 72 },
        },
        "+Costs": {
            "look": "Across", "size": [728, 68],
            "+Enough": { "look": "MaterialCount", "width": 90 },
            "+Lacking": { "look": "MaterialCount", "width": 90 },
            "+Pay": { "look": "Button", "key": "ui_ok", "width": 180, "+Mark": { "look": "MaterialMark", "anchor": "top-right", "margin": -6 } },
            "+Entry": { "look": "EnterCost" },
            "+Conditions": { "look": "ConditionButton" },
        },
        "+ShortCut": { "template": "UI/Widgets/ShortCutRow" },
    },
})";

// Two figures of each large kind stand side by side, so that their flags can be compared. Small1
// to Small5 match the five keys in the Characters test.
constexpr auto Figures = R"({
    "look": "Window",
    "+Speaker": { "template": "UI/Widgets/MoveImage", "position": [-470, 90], "scale": 0.42 },
    "+Listener": { "template": "UI/Widgets/MoveImage", "position": [-170, 90], "scale": 0.42 },
    "+Moving": { "template": "UI/Widgets/IllustImage", "position": [140, 90], "scale": 0.55 },
    "+Still": { "template": "UI/Widgets/IllustImage", "position": [450, 90], "scale": 0.55 },
    "+Party": { "look": "Across", "anchor": "fill-bottom", "height": 200, "+Small1..5": { "template": "UI/Widgets/SDImage" } },
})";

/// Kind, id and count.
constexpr std::tuple<int, int, int> Goods[] = {{ID_Currency::Gold, 0, 125000},
                                               {ID_Currency::Diamond, 0, 300},
                                               {ID_Currency::Zovurari, 34, 1},
                                               {ID_Currency::Heart, 0, 30},
                                               {ID_Currency::ZovurariAvatar, 8, 1},
                                               {ID_Currency::ZovurariPiece, 6, 12},
                                               {ID_Currency::Zovurari, 1, 1},
                                               {ID_Currency::Item, 1001, 5},
                                               {ID_Currency::Item, 20, 2},
                                               {ID_Currency::Enchant, 3, 1},
                                               {ID_Currency::Box, 1, 1},
                                               {ID_Currency::PvPTicket, 0, 3},
                                               {ID_Currency::GuildCoin, 0, 1500},
                                               {ID_Currency::Item, 1, 40}};

class WidgetGallery : public testing::TestWithParam<TextManager::Language> {
protected:
    // The language is chosen before the player and the stage are made, so that texts read while
    // they are built are already in it.
    WidgetGallery() {
        TextManager::ChangeLanguage(GetParam(), false);
        user = DemoPlayer(R"({"gold":1234567})");
        user->Heart = New<ReminingTimeChecker>(108, 120, 1, 300, 245);
        // The stage takes the player as it stands here, so the hearts are set beforehand.
        stage.emplace(user);
    }

    // The messages follow the instantiation because widgets can hear them only once they exist.
    // Showing the lobby also makes the currency bar of the Slots window choose its group.
    void ShowWindow(const char* source) {
        window = Instantiate(TemplateFrom(source), stage->scene->FindChild("BehindScreens"));
        Send(Call_Info_UserData);
        Send(Event_UI_Show, WindowUIName::Lobby);
    }

    // Searches the window at any depth, so a name should occur once in a template. The result is
    // used unchecked: the name has to exist and the object has to carry a T.
    template <class T>
    Ref<T> Part(const String& name) const {
        return window->FindDescendant(name)->GetComponent<T>();
    }

    // Lets the screen settle and half a second more pass before the picture, then checks the
    // labels in the same state that was pictured. The name gets the language at its end, as in
    // "widgets-slots-EN".
    void Take(const std::string& name) {
        stage->Settle();
        StepSeconds(0.5f);
        TakePicture(fmt::format("widgets-{}-{}", name, EnumName(GetParam())));
        // The search is not limited to the window, so labels of popups and dialogs are measured
        // too.
        for (const Ref<Label>& label : Scenes::FindComponents<Label>()) {
            const Vector2 room = label->GetTransform()->GetSize();
            // A height of 0 gives no box to overflow, and hidden labels are not in the picture.
            if (room.y == 0 || !IsShown(label)) continue;
            // The text is measured at the label's own width, with one unit of tolerance: a box 40
            // high accepts 41.
            EXPECT_LE(label->MeasureHeight(room.x), room.y + 1)
                << name << ": " << label->ToString() << " has to shrink";
        }
    }

    // Opens one popup with its messages, pictures it and closes it again. The last settling lets
    // the closing finish, so that nothing of it gets into the next picture.
    void TakePopup(const std::string& name, const String& popup, const List<ScreenMessage>& messages) {
        OpenPopup(popup, messages);
        Take(name);
        CloseScreen();
        stage->Settle();
    }

    void TakeDialog(const std::string& name, MessageID msgID, const Any& request) {
        // The log has to exist before the dialog is asked for, or its requests would be missed. It
        // is limited to this one message because each delivery in it is read as a request for
        // skill values.
        const BusLog asked{Call_Info_GetSkillValue};
        Send(msgID, request);
        StepFrames();
        // Answers the requests in place of a battle, and before the picture, so that the
        // descriptions show numbers instead of their keys.
        for (const BusLog::Delivery& delivery : asked.All()) MakeUpValues(delivery.data.As<Msg_BattleGetSkillValue>());
        Take(name);
        Send(Call_Popup_HideAllPopup);
    }

    // Puts an invented number in place of each key and hands the text to the request's own
    // callback. The numbers grow with rank and level, so that different levels can be told apart:
    // rank 2 at level 3 gives 60 + 80 + 15 = 155. Value 3 is always 2.
    static void MakeUpValues(const Ref<Msg_BattleGetSkillValue>& request) {
        String text = request->SkillExplicationInfo->Text;
        for (const auto& value : request->SkillExplicationInfo->ChangeValueList) {
            const int number = value->ValueID == 3 ? 2 : 60 + request->SkillRank * 40 + request->SkillLevel * 5;
            text = Strings::Replace(text, value->ReplaceKey, std::to_string(number));
        }
        request->Callback(text);
    }

    Ref<Data_User> user;
    // Optional because it can be built only in the constructor's body, after the language and the
    // player.
    std::optional<ScreenStage> stage;
    // Set by ShowWindow; Part and the tests that use it depend on that call.
    Ref<GameObject> window;
};

} // namespace

TEST_P(WidgetGallery, SlotsAndCosts) {
    ShowWindow(Slots);
    // Raised before each use, so the first row of Goods goes to Reward1 and the last to Reward14.
    int index = 0;
    for (const auto& [kind, id, count] : Goods)
        Part<UICommonRewardSlot>(fmt::format("Reward{}", ++index))->Set(kind, id, count, false, false);
    Part<UICommonRewardSlot>("Reward2")->EnableRewardFX(true);
    Part<UICommonRewardSlot>("Reward13")->SetEnable(false);
    // Fills this slot a second time: the 40 from Goods gives way to a count of 0, now with both
    // flags on.
    Part<UICommonRewardSlot>("Reward14")->Set(ID_Currency::Item, 1, 0, true, true);

    const auto team = Part<UICommonTeamInfo>("Team");
    // The members run from high numbers down to zeros, and only the first has its last flag set,
    // so that one picture holds both extremes.
    team->Set(0, 60, 5, 5, 5, "liora", true);
    team->Set(1, 42, 4, 4, 2, "sable", false);
    team->Set(2, 25, 3, 1, 0, "rowan", false);
    team->Set(3, 7, 2, 0, 0, "moss", false);
    // Chosen and Fallen show a selected and a dead character. Blank is left alone on purpose of
    // comparison: it shows the slot as its template makes it.
    Part<UICommonCharacterSlot>("Chosen")->Set(1, "pip");
    Part<UICommonCharacterSlot>("Chosen")->SetSelection(true);
    Part<UICommonCharacterSlot>("Fallen")->Set(3, "quill");
    Part<UICommonCharacterSlot>("Fallen")->SetDead(true);

    // The need comes first: 5 against 12 held is enough, while 40 against the same 12 is not.
    Part<UIMaterialString>("Enough")->Set(5, 12);
    Part<UIMaterialString>("Lacking")->Set(40, 12);
    Part<UIMaterialImage>("Mark")->Set(40, 12);
    Part<UICommonEnterCost>("Entry")->SetCost(12, 6, true);
    Part<PopupDialog_ItemInfo_SortCutInfo>("ShortCut")->Set(int(Type_Navigation::Shop));
    Take("slots");
}

TEST_P(WidgetGallery, Characters) {
    ShowWindow(Figures);
    // Speaker and Listener take opposite values of the same flag, and the Listener also has its
    // colour switched off.
    Part<UICommonMoveImage>("Speaker")->SetIllustration("rowan", false, "joy");
    Part<UICommonMoveImage>("Listener")->SetIllustration("brenna", true, "surprise");
    Part<UICommonMoveImage>("Listener")->SetColorActive(false);
    Part<UICommonIllustImage>("Moving")->SetIllustraion("liora", false, false, false);
    Part<UICommonIllustImage>("Still")->SetIllustraion("kaida", true, false, true);
    int index = 0;
    // Each key is built into a full name, so "pip" becomes "sd_ally_pip_normal" and goes to
    // Small1.
    for (const char* key : {"pip", "bramble", "tansy", "marlo", "fenn"})
        Part<UICommonSDImage>(fmt::format("Small{}", ++index))
            ->SetSDCharacter(0, fmt::format("sd_ally_{}_normal", key));
    // Turned after it has its character, to stand next to four that are not flipped.
    Part<UICommonSDImage>("Small5")->SetFlip(true);
    Take("figures");
}

TEST_P(WidgetGallery, Popups) {
    ShowWindow(R"({ "look": "Window" })");
    // The pad gets its name first and then its number, as two messages in that order.
    TakePopup(
        "pad", WindowUIName::NumberPad,
        {{Call_NumberPad_SetName, TextManager::GetText("currency_heart_name")}, {Call_NumberPad_SetNumber, 1500}});
    TakePopup("conditions", WindowUIName::AbnormalState,
              {{Event_Show_Skill_Condition_Info, Table_Manager::Instance()->GetData<Table_Skill_info>(503)}});

    // Both go through the same popup; only the kind and the id tell it whether to show an item or
    // an enchant.
    for (const auto& [name, kind, id] :
         {std::tuple("item", ID_Currency::Item, 1001), {"enchant", ID_Currency::Enchant, 3}}) {
        const auto reward = New<Msg_ItemInfo>();
        reward->CurrentcyID = kind;
        reward->ItemID = id;
        TakePopup(name, WindowUIName::ItemInfo, {{Call_ItemInfo_Info, reward}});
    }

    const auto list = New<Msg_RewardInfo>();
    for (const auto& [kind, id, count] : Goods) {
        list->Rewards.Add(New<Msg_RewardInfo::Reward>());
        // Copies a row of Goods field by field, so both sides have to keep the order of kind, id
        // and count. The first row becomes gold with id 0 and a count of 125000.
        std::tie(list->Rewards.Last()->Type, list->Rewards.Last()->ID, list->Rewards.Last()->Count) =
            std::tie(kind, id, count);
    }
    TakePopup("list", WindowUIName::RewardInfo, {{Event_RewardInfo_Info, list}});
}

TEST_P(WidgetGallery, Dialogs) {
    ShowWindow(R"({ "look": "Window" })");
    const auto rewards = New<Msg_Popup_Reward>();
    for (const auto& [kind, id, count] : Goods) rewards->AddRewardInfo(kind, id, count, true);
    TakeDialog("rewards", Call_Popup_ShowDialog_Reward, rewards);
    // The map goes from kind to id to count. Gold has the single id 0, while three items come with
    // 30, 12 and 5 pieces.
    TakeDialog(
        "grind", Call_Popup_ShowDialog_GrindResult,
        Map<int, Map<int, int>>{{ID_Currency::Gold, {{0, 4000}}}, {ID_Currency::Item, {{1, 30}, {2, 12}, {4, 5}}}});

    List<Ref<UIWorkshopZovurariPieceSlot::SlotInfo>> made;
    for (const int id : {27, 3, 7}) {
        made.Add(New<UIWorkshopZovurariPieceSlot::SlotInfo>());
        made.Last()->ZovurariID = id;
        // 27 and 7 are marked as new and 3 is not, so both looks appear in one dialog.
        made.Last()->New = id != 3;
    }
    TakeDialog("production", Call_Popup_ShowDialog_ZovurariProductionComplete, made);

    // One request serves both dialogs below, so a change to its fields shows in two pictures.
    const auto request = New<Msg_Popup>();
    request->Text = "Lanterns up!";
    request->CurrenchID = ID_Currency::Diamond;
    request->Value1 = 120;
    TakeDialog("greeting", Call_Popup_ShowDialog_GreetingChange, request);
    TakeDialog("price", Call_Popup_ShowDialog_Unlock, request);
}

TEST_P(WidgetGallery, Skills) {
    ShowWindow(R"({ "look": "Window" })");
    const Ref<Data_Character_Zovurari> hero = user->GetZovurari(1);
    // One skill of each kind, all from the same character, goes through the detail dialog in turn.
    const std::pair<const char*, Ref<Data_Skill>> skills[] = {{"active", hero->Active2Skill},
                                                              {"awaken", hero->AwakenSkill},
                                                              {"passive", hero->PassiveSkill},
                                                              {"leader", hero->LeaderSkill}};
    for (const auto& [name, skill] : skills) {
        const auto request = New<Msg_Popup_DetailView>();
        request->SkillData = skill;
        request->LevelUpInfo = true;
        TakeDialog(name, Call_Popup_ShowDialog_SkillDetailView, request);
    }

    // The levels are raised only after the detail pictures, because these are the player's own
    // skill objects: raised earlier, the awaken skill would look different there.
    hero->Active1Skill->SetLevel(4);
    hero->AwakenSkill->SetLevel(2);
    // This dialog is built and shown directly instead of through a message. It stays open, since
    // its picture is the last step of the test.
    Instantiate<PopupDialog_SkillTrainingComplete>(Template::Load("UI/SubUI/UIPopDialog_SkillTrainingComplete"),
                                                   stage->scene)
        ->Show(TextManager::GetText("ui_information"), "",
               {hero->Active1Skill.As<Data_Skill_Zovurari>(), hero->AwakenSkill.As<Data_Skill_Zovurari>()}, nullptr);
    Take("training");
}

// Five tests in three languages make 15 runs. The language becomes the end of each test's name, so
// that one of them can be picked by a filter.
INSTANTIATE_TEST_SUITE_P(Languages, WidgetGallery,
                         testing::Values(TextManager::Language::CN, TextManager::Language::EN,
                                         TextManager::Language::KO),
                         [](const auto& info) { return EnumName(info.param).Str(); });
