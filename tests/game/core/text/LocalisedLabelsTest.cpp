/*
 * Checks labels that take their text or font from the current language. One behaviour looks up the
 * text by the name of its object; the other waits for the font that the font controller picks from
 * the options. Changes travel by message, so the tests step frames before they read a label.
 */
#include "engine/ui/RichLabel.h"
#include "game/core/Data_Option.h"
#include "game/core/text/FontController.h"
#include "game/core/text/UIString.h"
#include "game/core/text/UITextFont.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"

using Language = TextManager::Language;

namespace {

template <class Behaviour>
Ref<Label> MakeLabel(const String& name) {
    const auto label = GameObject::Create(name)->AddComponent<RichLabel>();
    // A text that each behaviour has to replace, so a lookup that does nothing shows up.
    label->SetText("placeholder");
    label->GetGameObject()->template AddComponent<Behaviour>();
    return label;
}

void SendOptions(Language language) {
    const auto options = New<Data_Option>();
    options->Language = language;
    MessageManager::SendMessageImmediate(MessageID::Event_Option_Data, options);
    StepFrames();
}

} // namespace

TEST(UIString, ShowsTheTextOfItsNameInTheCurrentLanguage) {
    AllowMissingContent();
    const auto label = MakeLabel<UIString>("ui_attack");
    EXPECT_EQ(label->GetText(), "攻击力");
    // An unknown key empties the label.
    EXPECT_EQ(MakeLabel<UIString>("no key")->GetText(), "");

    TextManager::ChangeLanguage(Language::EN, true);
    StepFrames();
    EXPECT_EQ(label->GetText(), "Attack");

    // A language passed directly wins over the current one, which is still English.
    label->GetComponent<UIString>()->UpdateText(Language::KO);
    EXPECT_EQ(label->GetText(), "공격력");
}

TEST(FontController, LabelsFollowTheLanguageOfTheOptions) {
    const BusLog bus;
    GameObject::Create("Fonts")->AddComponent<FontController>()->Default_Font = Font::Load("Fonts/Default");
    const auto early = MakeLabel<UITextFont>("Early");
    StepFrames(2);
    EXPECT_EQ(bus.Count(MessageID::Call_Option_Get), 1);
    // No options have come yet, so there is no font to give.
    EXPECT_FALSE(early->GetFont());

    // English has no font of its own and falls back to the default. The repeated TW changes
    // nothing, so five messages make four font changes.
    const std::pair<Language, const char*> fonts[] = {{Language::KO, "Font_ko"},
                                                      {Language::JA, "Font_ja"},
                                                      {Language::EN, "Default"},
                                                      {Language::TW, "Font_tw"},
                                                      {Language::TW, "Font_tw"}};
    for (const auto& [language, font] : fonts) {
        SendOptions(language);
        EXPECT_EQ(early->GetFont()->GetName(), font);
    }
    EXPECT_EQ(bus.Count(MessageID::Event_Font_ChangedFont), 4);

    const auto late = MakeLabel<UITextFont>("Late");
    StepFrames();
    EXPECT_EQ(late->GetFont(), early->GetFont());
}
