/*
 * Times sorting, filtering and scrolling on the character management screen of a large player.
 * `LongList` builds the screen, sends it the user data and lets half a second pass, so that the
 * loops start from a list that is already there. Each measured step is one change followed by one
 * frame, and the figures at the end set its limit as a share of the time a frame may take.
 */
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "game/content/ResourceLoad.h"
#include "game/core/bus/MessageManager.h"
#include "game/player/Data_User.h"
#include "game/screens/characters/list/UICharacterManagement_List.h"
#include "game/ui/stack/WindowUIName.h"
#include "tests/bench/Figures.h"
#include "tests/bench/LargePlayer.h"
#include "tests/support/Frames.h"

namespace {

/// The list of a player with 300 characters, every other one a favourite.
struct LongList : LargePlayer {
    LongList() {
        const Ref<Data_User> user = MakePlayer(answers);
        // Gives the filter characters to keep as well as to leave out: the ids 2, 4, 6 and so on
        // are kept.
        for (int id = 2; id <= user->Zovuraris.Count(); id += 2) CharacterOrder::SetFavorite(id, true);
        const Ref<GameObject> canvas = GameObject::Create("Canvas");
        canvas->AddComponent<Canvas>();
        const Ref<GameObject> screen = Instantiate(ResourceLoad::GetUI(WindowUIName::CharacterManagement), canvas);
        view = screen->GetComponentInChildren<ScrollView>();
        // The message goes out at once, so the screen has to exist by now to hear it.
        MessageManager::SendMessageImmediate(MessageID::Event_Info_UserData, user);
        StepSeconds(0.5f);
    }

    Ref<ScrollView> view;
};

/// With the frame in which the new cards are laid out and the old ones destroyed.
void CharacterList(benchmark::State& state, MessageID click) {
    const LongList list;
    for (auto _ : state) {
        MessageManager::SendMessageImmediate(click);
        StepFrames();
    }
}
BENCHMARK_CAPTURE(CharacterList, Sort, MessageID::Event_CharacterManagement_Click_SortType);
BENCHMARK_CAPTURE(CharacterList, Filter, MessageID::Event_CharacterManagement_Click_Favorite);

/// A hard fling: a new row of cards in every frame.
void CharacterListScroll(benchmark::State& state) {
    constexpr int Rows = 100;
    const LongList list;
    int frame = 0;
    for (auto _ : state) {
        // Runs from the top to the end and back: frame 1 gives 0.99, frame 100 gives 0 and frame
        // 200 gives 1 again, so there is no jump however many iterations are run.
        list.view->SetVerticalPosition(float(std::abs(++frame % (2 * Rows) - Rows)) / Rows);
        StepFrames();
    }

    // The loop may stop anywhere, so the view is first put at its end, where the card with index
    // 299, the last of 300, must turn up.
    list.view->SetVerticalPosition(0);
    StepFrames();
    const auto cards = list.view->GetComponentsInChildren<UIListItemBase>();
    if (!cards.Exists([](const auto& card) { return card->Index == 299; }))
        state.SkipWithError("the list does not scroll to the last character");
}
BENCHMARK(CharacterListScroll);

const Figure figures[] = {
    Figure::Within("CharacterList/Sort", FrameSeconds),
    Figure::Within("CharacterList/Filter", FrameSeconds),
    Figure::Within("CharacterListScroll", FrameSeconds / 10),
};

} // namespace
