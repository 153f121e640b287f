/*
 * Plays the animation between a draw and its reveal. UIGacha_Production makes the Gacha object
 * from a template, hands it to the window and hides it until PlayProduction is called. That call
 * lights the lines, plays a start animation and queues an end animation behind it; OnEndProduction
 * hears the end of both and goes on from there. The best grade found in LightLines chooses the
 * animations, effects and sounds. The natural end and a skip both lead to End, which resets
 * everything and calls back.
 */
#include "game/screens/gacha/Gacha.h"

#include "engine/anim/Skeleton.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/screens/gacha/UIGacha.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

namespace {

// By the grade of the best line.
constexpr Audio LightOfOne[] = {Audio::ui_gacha_light_once_1, Audio::ui_gacha_light_once_2,
                                Audio::ui_gacha_light_once_3};
constexpr Audio LightOfMany[] = {Audio::ui_gacha_light_ten_1, Audio::ui_gacha_light_ten_2, Audio::ui_gacha_light_ten_3};

/// 1 to 3.
int LineGradeOf(int grade) {
    // Grades up to 2 give 1, grade 3 gives 2, and grade 4 or more gives 3.
    return std::clamp(grade - 1, 1, 3);
}

} // namespace

// Has to come before PlayProduction, which uses the skeleton and the skip object. Call it once for
// an object, since it adds its listeners each time.
void Gacha::SetChildrenInfo(const Ref<Button>& skip, const Ref<GameObject>& skipObj) {
    _skel_Gacha = GetComponentInChildren<Skeleton>();
    _skel_Gacha->Completed.Add(this, &Gacha::OnEndProduction);
    Button_Skip = skip;
    Skip = skipObj;
    Button_Skip->Clicked.Add(this, &Gacha::OnClickSkip);
}

void Gacha::PlayProduction(const List<int>& listHeros, const callbackEndProduction& callback) {
    if (listHeros.IsEmpty()) return;
    _isMulty = listHeros.Count() > 1;
    _callback = callback;
    GetGameObject()->SetActive(true);
    Skip->SetActive(true);
    // Sets `_maxGrade`, so it must run before the lines below read it.
    LightLines(listHeros);

    const bool isTop = _maxGrade >= TopGrade;
    _skel_Gacha->Play(isTop ? "start_cat" : "start");
    _skel_Gacha->Queue(Format("end_grade_{0}", LineGradeOf(_maxGrade)));
    SendMessage(MessageID::Call_Audio_PlayGacha, isTop ? Audio::ui_gacha_norne_2 : Audio::ui_gacha_norne_1);
    ShowEffect(Effect_Start);
}

void Gacha::LightLines(const List<int>& listHeros) {
    List<int> dark;
    // The numbers of the lines not yet lit. One is drawn at random for each character and taken
    // out, so no line is lit twice.
    for (int line = 1; line <= LineCount; ++line) dark.Add(line);

    _maxGrade = 0;
    List<String> skins;
    for (const int id : listHeros) {
        const auto character = Table_Manager::Instance()->GetData<Table_Character>(id);
        if (!character) continue;
        // Counted before the check for free lines, so a character beyond the tenth still has a say
        // in the best grade.
        _maxGrade = std::max(_maxGrade, character->grade);
        if (dark.IsEmpty()) continue;
        const int line = dark[Random::Range(0, dark.Count())];
        dark.Remove(line);
        skins.Add(Format("line{0}/line{0:D2}_{1}", line, LineGradeOf(character->grade)));
    }
    _skel_Gacha->CombineSkins(skins);
}

void Gacha::OnEndProduction(const Ref<TrackEntry>& entry) {
    // Matches both "start" and "start_cat". The queued "end_grade_" animation does not contain the
    // word, so its end finishes the production.
    if (!Strings::Contains(entry->GetName(), "start")) return End();
    const int best = LineGradeOf(_maxGrade) - 1;
    ShowEffect(std::array{Effect_End_1, Effect_End_2, Effect_End_3}[best]);
    SendMessage(MessageID::Call_Audio_PlayGacha, (_isMulty ? LightOfMany : LightOfOne)[best]);
}

void Gacha::OnClickSkip() {
    End();
}

void Gacha::ShowEffect(const Ref<GameObject>& effect) {
    for (const Ref<GameObject>& each : {Effect_Start, Effect_End_1, Effect_End_2, Effect_End_3})
        each->SetActive(each == effect);
}

void Gacha::End() {
    ShowEffect(nullptr);
    Skip->SetActive(false);
    GetGameObject()->SetActive(false);
    _skel_Gacha->ClearTracks();
    // Tracks and pose are cleared because a skip can come in the middle of an animation, and the
    // next production starts on the same skeleton.
    _skel_Gacha->ResetPose();
    // The callback is taken out before it is called, and called last. It may therefore start
    // another production, whose own callback is not wiped afterwards.
    std::exchange(_callback, nullptr)();
}

void UIGacha_Production::AwakeImpl() {
    MessageListener::AwakeImpl();
    const Template original = ResourceLoad::GetUIResource("Gacha_2");
    const Ref<Gacha> production = original ? Instantiate<Gacha>(original, GetGameObject()) : nullptr;
    // Without the template the window is given no production at all.
    if (!production) return;

    Window->SetGachaProduction(production);
    production->SetChildrenInfo(ButtonSkip, Skip);
    production->GetTransform()->SetLocalPosition({});
    production->GetTransform()->SetLocalScale({100, 100, 1}); // it is made in the units of the world
    production->GetGameObject()->MoveToFirst();
    production->GetGameObject()->SetActive(false);
}
