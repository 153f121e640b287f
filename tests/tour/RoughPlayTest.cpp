// A player without patience, with two thumbs, a bad line and a slow phone: taps, drags and the back key by chance, from
// the logo on. Whatever that has left on the screen, there must be a way back to a lobby that works.

#include <gmock/gmock.h>

#include <random>
#include <regex>

#include "engine/Engine.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/net/Http.h"
#include "engine/object/Enum.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "game/core/Type_Navigation.h"
#include "game/screens/lobby/background/LobbyBackground_Base.h"
#include "tests/support/Differences.h"
#include "tests/support/Game.h"

namespace {

using Fault = StandInServer::Fault;

constexpr int Rounds = 3;
constexpr int MovesPerRound = 150;
constexpr int Refusal = -3; // one after which the game goes on

/// The errors that are rightly logged: of a refusal, and of a list or a picture that does not arrive.
constexpr char LinesOfFaults[] =
    R"(^(\[RES] Error:-3|PopupError.*-3|Web image|HTTP status 502|Empty reply|transfer closed))";

/// No seed plays the same way twice, since the server answers in real time. So a failure tells how it came about.
const std::regex MessagesOfTheRoad("_UI_(Set|Push|Pop|Show$)|BackKey_Back|ChangeAction|Navigation|Scene_Load");

/// What leads on or changes much, and so is touched more often than its share.
constexpr const char* Favourites[] = {
    "StartButton", "Options", "Menu", "Setting", "LanguageTab", "GeneralTab", "CN", "EN", "KO", "Low", "Middle", "High",
};

/// The way back to the bare lobby, from the front to the back.
constexpr const char* WaysOut[] = {
    "NoButton",
    "OKButton",
    "UIMegaMenu/Close",
    "PopupClose",
    "Confirm",
    "OkButton",
    "SkipButton",
    "SingleSkipButton",
    "WayOut",
    "GiveUp",
    "Tooltip/Window",
    "UIBattleResult/Next",
    "Leave",
    "EndSweep",
    "Pause",
    "ButtonToLobby",
    "WindowBack",
    "NoticePopupObject/Button_Close",
    "BulletinBoard/Close",
    "UISleepModeContoller/Window",
    "OnButton",
    "TouchToStart/StartButton",
};

constexpr Type_Navigation NotInTheDemo[] = {Type_Navigation::World_Local4, Type_Navigation::World_Local5,
                                            Type_Navigation::UITest};

Vector2 MiddleOnScreen(const Ref<GameObject>& object) {
    return Canvas::LocalToScreen(object, object->GetTransform()->GetRect().Center());
}

/// The widgets that nothing covers.
List<Ref<GameObject>> FindReachable() {
    List<Ref<GameObject>> found;
    for (const Ref<Control>& control : Scenes::FindComponents<Control>()) {
        const Ref<GameObject> object = control->GetGameObject();
        const List<Ref<GameObject>> hits = Pointer::Raycast(MiddleOnScreen(object));
        if (!hits.IsEmpty() && hits.First()->IsWithin(object)) found.Add(object);
    }
    return found;
}

Ref<GameObject> FindWayOut() {
    const List<Ref<GameObject>> reachable = FindReachable();
    for (const String path : WaysOut) {
        const List<String> names = Strings::Split(path, "/");
        const Ref<GameObject> found = reachable.Find([&](const Ref<GameObject>& object) {
            return object->GetName() == names.Last() && Strings::Contains(object->GetPath(), names.First());
        });
        if (found) return found;
    }
    return nullptr;
}

/// Whichever the player has chosen.
bool ShowsABackground() {
    return !Scenes::FindComponents<LobbyBackground_Base>().IsEmpty();
}

void LeaveAndComeBack() {
    for (const auto kind : {InputEvent::Kind::FocusLost, InputEvent::Kind::FocusGained}) {
        Input::Post({.kind = kind});
        StepFrames();
    }
}

class RoughPlay : public testing::TestWithParam<int>, protected Game {
protected:
    // Nobody can tell beforehand which faults will strike, so their lines are let through instead of announced.
    RoughPlay() {
        EndLogWatch();
        Log::AddListener(_watcher);
    }

    ~RoughPlay() override {
        Log::RemoveListener(_watcher);
        BeginLogWatch();
    }

    void MakeMove() {
        const int chance = Draw(100);
        if (chance < 25 && IsInBareLobby()) GoSomewhere();
        else if (chance < 45) TapAt(ChoosePoint());
        else if (chance < 60) ActTwice();
        else if (chance < 70) DragAbout();
        else if (chance < 86) PressKey(KeyCode::Escape);
        else if (chance < 92) LeaveAndComeBack();
        else if (chance < 97) SpoilTheLine();
        else if (chance < 98) PlanRefusal();

        StepUnevenFrames(Pick({0, 0, 1, 2, 3, 5, 8, 15, 40}));
        Http::Drain(0.01f);
        if (Application::IsQuitting()) Start();
    }

    /// Closes what is open, logs in, and uses up the faults of the line.
    void ReturnToLobby() {
        for (int step = 0; step < 100; ++step) {
            WaitForQuiet();
            if (const Ref<GameObject> button = FindWayOut()) TakeWayOut(button);
            else if (!IsInBareLobby()) step % 2 == 0 ? PressKey(KeyCode::Escape) : TapAt(ChoosePoint());
            else if (IsLineSpoilt()) LeaveAndComeBack();
            else return;
        }
        const List<Ref<GameObject>> reachable = FindReachable();
        throw Error(fmt::format(
            "There is no way back to the lobby. The line is {}, and {} widgets can be reached, the last being {}",
            IsLineSpoilt() ? "spoilt" : "sound", reachable.Count(),
            reachable.IsEmpty() ? String() : reachable.Last()->GetPath()));
    }

    void TakeWayOut(const Ref<GameObject>& button) {
        TapAt(MiddleOnScreen(button));
        if (!Strings::Contains(button->GetName(), "SkipButton")) return;
        WaitForQuiet();
        if (IsShown("YesButton")) Tap("YesButton"); // "No" leads out of any other question
    }

    void ExpectWorkingLobby() {
        EXPECT_EQ(bus.Count(MessageID::Event_Login_SyncEnd), 1);
        EXPECT_EQ(Time::GetScale(), 1);
        EXPECT_TRUE(IsShown("LobbyBackgroundController/Scenery"));
        EXPECT_FALSE(IsShown("Copyright")) << "the title has stayed";
        EXPECT_THAT(Differences(*this), testing::IsEmpty());

        PressKey(KeyCode::Escape);
        StepSeconds(1);
        Tap("NoButton");
        StepSeconds(1);

        Tap("GlobalButtons/Options");
        WaitForQuiet();
        Tap("AlarmTab");
        PressKey(KeyCode::Escape);
        WaitForQuiet();
        EXPECT_FALSE(IsShown("AlarmTab"));
    }

private:
    int Draw(int limit) { return static_cast<int>(_chance() % limit); }

    template <class T>
    T Pick(std::initializer_list<T> choices) {
        return choices.begin()[Draw(std::ssize(choices))];
    }

    Vector2 ChoosePoint() {
        const List<Ref<GameObject>> reachable = FindReachable();
        const auto favourites = reachable.FindAll(
            [](const Ref<GameObject>& object) { return std::ranges::count(Favourites, object->GetName().Str()) > 0; });
        const List<Ref<GameObject>> targets = Draw(3) == 0 ? favourites : reachable;
        if (!targets.IsEmpty() && Draw(10) > 0) return MiddleOnScreen(targets[Draw(targets.Count())]);
        return {float(Draw(Display::GetWidth())), float(Draw(Display::GetHeight()))};
    }

    static bool IsInBareLobby() {
        return Pointer::IsEnabled() && FindReachable().Exists([](const auto& object) {
            return Strings::Contains(object->GetPath(), "/Dock/");
        }) && ShowsABackground();
    }

    /// As a shortcut would, so that the far places are reached as often as the near ones.
    void GoSomewhere() {
        StepFrames(3); // the last tap may have asked for a screen, which would then cover the shortcut
        if (!IsInBareLobby()) return;
        const std::span<const EnumMember> places = TypeOf<Type_Navigation>().GetEnumMembers();
        const auto place = Type_Navigation(places[Draw(std::ssize(places))].value);
        if (std::ranges::count(NotInTheDemo, place) == 0)
            MessageManager::SendMessage(MessageID::Call_Navigation_Goto, place);
    }

    void StepUnevenFrames(int count) {
        while (count-- > 0) Engine::Step(Pick({FrameSeconds, FrameSeconds, FrameSeconds, 0.03f, 0.06f, 0.1f}));
    }

    /// Two thumbs, a double tap, or a thumb and the back key, in the same frame or a few apart.
    void ActTwice() {
        const Vector2 first = ChoosePoint();
        const Vector2 second = Draw(4) == 0 ? first : ChoosePoint();
        PostTap(first);
        StepUnevenFrames(Pick({0, 0, 1, 2, 3, 4, 6, 12}));
        if (Draw(3) == 0) Input::Post({.kind = InputEvent::Kind::KeyDown, .key = KeyCode::Escape});
        else PostTap(second);
        Input::Post({.kind = InputEvent::Kind::KeyUp, .key = KeyCode::Escape});
    }

    void DragAbout() {
        PressAt(ChoosePoint());
        MovePointer({float(Draw(600) - 300), float(Draw(100) - 50)}, 1 + Draw(8));
        if (Draw(4) == 0) PressKey(KeyCode::Escape);
        if (Draw(4) == 0) LeaveAndComeBack();
        ReleasePointer();
    }

    bool IsLineSpoilt() const { return server.GetRequests().size() < _firstSoundRequest; }

    void SpoilTheLine() {
        if (IsLineSpoilt()) return;
        const Fault fault = {.kind =
                                 Pick({Fault::Delay, Fault::Delay, Fault::Closed, Fault::CutShort, Fault::BadGateway}),
                             .count = Pick({1, 1, 1, 2, 2, 5}),
                             .seconds = 0.1f};
        _firstSoundRequest = server.GetRequests().size() + fault.count;
        server.InjectFault("", fault);
    }

    void PlanRefusal() {
        const char* path = Pick({"/user/login", "/vaults", "/notices", "/user/check-daily"});
        server.InjectFault(path, {.kind = Fault::Code, .status = Refusal});
    }

    /// Until the input has been free for a while. A game that has quit is started again.
    void WaitForQuiet() {
        int freeLooks = 0;
        const bool isQuiet = StepWhileWaiting([&] {
            if (Application::IsQuitting()) Start();
            Http::Drain(1);
            StepFrames(4);
            const bool isFree = Pointer::IsEnabled() && !IsShown("UINetLodingController/InputLock");
            freeLooks = isFree ? freeLooks + 1 : 0;
            return freeLooks > 8;
        });
        if (!isQuiet) throw Error("The input stays locked");
    }

    static void Watch(const LogLine& line) {
        if (line.level == LogLevel::Info || line.level == LogLevel::Warning) return;
        EXPECT_THAT(line.text.Str(), testing::ContainsRegex(LinesOfFaults));
    }

    const Log::Listener _watcher{nullptr, Watch};
    std::mt19937 _chance{static_cast<unsigned>(GetParam())};
    size_t _firstSoundRequest = 0;
};

/// `./test soak` asks for more.
int CountSeeds() {
    const char* wanted = std::getenv("SOAK_ROUGH_PLAYS");
    return wanted ? std::atoi(wanted) : 3;
}

} // namespace

TEST_P(RoughPlay, LeavesAGameThatCanBeUsed) {
    Start();
    try {
        for (int round = 0; round < Rounds; ++round) {
            for (int move = 0; move < MovesPerRound; ++move) MakeMove();
            ReturnToLobby();
            ExpectWorkingLobby();
        }
    } catch (const Error& error) {
        TakePicture(fmt::format("rough-play-{}", GetParam()));
        for (const BusLog::Delivery& delivery : bus.All())
            if (const String name = EnumName(delivery.id); std::regex_search(name.Str(), MessagesOfTheRoad))
                fmt::print("{}: {} {}\n", delivery.frame, name, delivery.data.ToString());
        FAIL() << error.GetMessage();
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RoughPlay, testing::Range(1, CountSeeds() + 1), testing::PrintToStringParamName());
