#include "tests/support/ScreenStage.h"

#include <regex>

#include "engine/scene/Scenes.h"
#include "engine/ui/Pointer.h"
#include "game/content/ResourceLoad.h"
#include "game/ui/dialogs/PopupDialogBase.h"
#include "tests/support/InterfaceServices.h"

namespace {

/// 0 for what is not named like a screen.
int NumberOf(const Ref<GameObject>& object) {
    static const std::regex screenName(R"(UI.+_(\d+))");
    const std::string name = object->GetName();
    std::smatch match;
    return std::regex_match(name, match, screenName) ? std::stoi(match[1]) : 0;
}

void RequireScreen(const String& name) {
    if (!ResourceLoad::GetUI(name)) throw ArgumentError("there is no screen " + name);
}

} // namespace

ScreenStage::ScreenStage(const Ref<Data_User>& user)
    : services(CreateInterfaceServices()),
      scene(Instantiate(TemplateFrom(R"({ "name": "Scene", "look": "SceneCanvas" })"))) {
    _userService = {nullptr, [user](MessageID, const Any&, const Any&) {
                        if (user) Send(MessageID::Event_Info_UserData, user);
                    }};
    MessageManager::Instance()->AddListener(MessageID::Call_Info_UserData, _userService);
    Send(MessageID::Call_Info_UserData);
    StepFrames();
}

ScreenStage::~ScreenStage() {
    MessageManager::Instance()->RemoveListener(MessageID::Call_Info_UserData, _userService);
}

Ref<GameObject> ScreenStage::Open(const String& name, const List<ScreenMessage>& messages) {
    RequireScreen(name);
    OpenScreen(name, messages);
    Settle();
    return GetScreens().Last();
}

Ref<GameObject> ScreenStage::OpenAsPopup(const String& name, const List<ScreenMessage>& messages) {
    RequireScreen(name);
    OpenPopup(name, messages);
    Settle();
    return GetScreens().Last();
}

void ScreenStage::PressBack() {
    PressKey(KeyCode::Escape);
    Settle();
}

void ScreenStage::Settle() {
    StepSeconds(1);
    EXPECT_TRUE(StepUntil(Pointer::IsEnabled)) << "the input stays locked";
}

List<Ref<GameObject>> ScreenStage::GetScreens() const {
    List<Ref<GameObject>> screens = scene->FindDescendant("UILoader")->GetChildren();
    screens.AddRange(services->FindChild("PopupController")->GetChildren().FindAll(NumberOf));
    screens.Sort([](const auto& a, const auto& b) { return NumberOf(a) < NumberOf(b); });
    return screens;
}

List<Ref<GameObject>> ScreenStage::GetDialogs() const {
    List<Ref<GameObject>> dialogs;
    for (const Ref<PopupDialogBase>& dialog : services->GetComponentsInChildren<PopupDialogBase>())
        dialogs.Add(dialog->GetGameObject());
    return dialogs;
}
