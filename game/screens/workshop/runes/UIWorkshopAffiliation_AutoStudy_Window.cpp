/*
 * Runs a chain of study requests for one rune and shows each outcome as a filling bar. Binding the
 * rune and choosing a type or number only prepare the selection; Start swaps the two windows and
 * enters the loop of SendPacket, the result message, FillBar for a second and SetStudyResult,
 * which sends again or closes. The window and its buttons talk through messages, except that the
 * window hands the number buttons their values directly. _requestCount tells how many tries were
 * made and whether a run has begun, and _closed keeps a run from being ended twice.
 */
#include "game/screens/workshop/runes/UIWorkshopAffiliation_AutoStudy_Window.h"

#include "engine/anim/Tween.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/characters/Data_Affiliation_Rune.h"
#include "game/screens/workshop/runes/UIWorkshopAffiliationWindow.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;
using AutoStudyType = UIWorkshopAffiliation_AutoStudy_Window::AutoStudyType;

namespace {

// Each type needs at least as many entries as there are number buttons, since ChooseType reads
// this list by button position.
List<int> NumbersOf(AutoStudyType type) {
    return type == AutoStudyType::Type1 ? List<int>{1, 3, 5, 7} : List<int>{5, 10, 15, 20};
}

MessageID CaptionMessageOf(AutoStudyType type) {
    return type == AutoStudyType::Type1 ? Call_Workshop_Affiliation_AutoStudy_SetType1ButtonNumber
                                        : Call_Workshop_Affiliation_AutoStudy_SetType2ButtonNumber;
}

} // namespace

void UIWorkshopAffiliation_AutoStudy_Window::AwakeImpl() {
    UIBase::AwakeImpl();
    AutoStudyWindow->SetActive(true);
    AutoStudyingWindow->SetActive(false);
    // The bar stands at its full width only until the next line, so the width is read first.
    // FillBar scales from it, and a zero here would keep the bar empty for good.
    _studyingBarWidth = StudyingBar->GetWidth();
    StudyingBar->SetWidth(0);
}

/// The back key gets through in the middle of a run.
void UIWorkshopAffiliation_AutoStudy_Window::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    // Before the first request there is no lock to lift, and after CloseWindow the end has been
    // announced already. In between, the input would stay locked with no window left to free it,
    // so the run is ended here.
    if (_requestCount == 0 || _closed) return;
    EndStudy();
    SendMessage(Event_Workshop_Affiliation_RuneUpgradeResultUIApply);
}

void UIWorkshopAffiliation_AutoStudy_Window::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Workshop_Affiliation_AutoStudy_Set, Event_Workshop_Affiliation_AutoStudy_Click_Type,
                 Event_Workshop_Affiliation_AutoStudy_Click_Number, Event_Workshop_Affiliation_AutoStudy_Click_Start,
                 Event_Workshop_Affiliation_RuneUpgradeResult, Response_Net_Error});
}

void UIWorkshopAffiliation_AutoStudy_Window::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_Affiliation_AutoStudy_Set: return Bind(data.As<Data_Affiliation_Rune>());
    case Event_Workshop_Affiliation_AutoStudy_Click_Type:
        // A message without a type keeps the current one.
        return ChooseType(data.As<AutoStudyType>().value_or(_selectionType));
    case Event_Workshop_Affiliation_AutoStudy_Click_Number:
        // Without a number the goal becomes 0, which IsFinished takes as reached, so a start then
        // closes the window without a request.
        _selectionNumber = data.As<int>().value_or(0);
        return _lastNumber.Set(_selectionType, _selectionNumber);
    case Event_Workshop_Affiliation_AutoStudy_Click_Start: return StartStudy();
    // A result that carries no bool compares unequal to true and counts as a failure.
    case Event_Workshop_Affiliation_RuneUpgradeResult: return FillBar(data.As<bool>() == true);
    case Response_Net_Error: return CloseWindow();
    default: break;
    }
}

void UIWorkshopAffiliation_AutoStudy_Window::Bind(const Ref<Data_Affiliation_Rune>& rune) {
    _selectedRune = rune;
    SendMessage(Event_Workshop_Affiliation_AutoStudy_Click_Type, AutoStudyType::Type1);
    // Both captions start with the first number of their type, 1 and 5. The type that is not
    // chosen needs this, because a number click reaches only the caption of the button that is on.
    for (const AutoStudyType type : {AutoStudyType::Type1, AutoStudyType::Type2})
        SendMessage(CaptionMessageOf(type), NumbersOf(type).First());
}

void UIWorkshopAffiliation_AutoStudy_Window::ChooseType(AutoStudyType type) {
    _selectionType = type;
    const List<int> numbers = NumbersOf(type);
    // The buttons need their new numbers before DisableNumber goes out, since each compares the
    // reached value with its own number.
    for (int index = 0; index < Numbers.Count(); ++index) Numbers[index]->SetNumber(numbers[index]);

    // Only levels can be behind the rune already. At level 4 the buttons 1 and 3 are disabled and
    // 5 is the default choice; for Type2 the value 0 disables none and the default is 5.
    const int reached = type == AutoStudyType::Type1 ? _selectedRune->Level : 0;
    SendMessage(Event_Workshop_Affiliation_AutoStudy_DisableNumber, reached);
    SendMessage(Event_Workshop_Affiliation_AutoStudy_Click_Number,
                _lastNumber.Get(type, numbers.Find([&](int number) { return number > reached; })));
}

void UIWorkshopAffiliation_AutoStudy_Window::StartStudy() {
    // A second start during a run would set a second chain of requests going beside the first.
    if (AutoStudyingWindow->IsActive()) return;
    AutoStudyWindow->SetActive(false);
    AutoStudyingWindow->SetActive(true);
    SendMessage(Event_Workshop_Affiliation_AutoStudy_StudyStart);
    // The goal may be met before anything is sent, for instance by a rune at its maximum level,
    // and then no request may go out.
    if (IsFinished()) CloseWindow();
    else SendPacket();
}

// Type1 measures the rune's level, so failed tries do not count; Type2 counts requests whatever
// their outcome. From level 3 to 5 a run needs two successes, while a count of 5 ends with the
// fifth result. The maximum level stops both.
bool UIWorkshopAffiliation_AutoStudy_Window::IsFinished() const {
    const int reached = _selectionType == AutoStudyType::Type1 ? _selectedRune->Level : _requestCount;
    return reached >= _selectionNumber || _selectedRune->IsMaxLevel();
}

void UIWorkshopAffiliation_AutoStudy_Window::SendPacket() {
    SendMessageImmediate(Call_InputEvent_Lock);
    // Counted before the text is built, so the first of five tries reads 1/5. From here on
    // OnDestroyImpl also treats the run as begun.
    ++_requestCount;
    Progress->SetText(_selectionType == AutoStudyType::Type1
                          ? Format("Lv.{0}/Lv.{1}", _selectedRune->Level, _selectionNumber)
                          : Format("{0}/{1}", _requestCount, _selectionNumber));
    SendMessage(Request_Net_Packet, UIWorkshopAffiliationWindow::MakeStudyPacket(_selectedRune));
}

void UIWorkshopAffiliation_AutoStudy_Window::FillBar(bool succeeded) {
    const Callback<void(float)> show(this, [this](float share) {
        StudyingBar->SetWidth(share * _studyingBarWidth);
        StudyingRate->SetText(GameUtil::RateToPercentString(share));
    });
    // Empties the bar at once, which otherwise would still show the full width of the try before.
    show(0);
    // The next request waits for the end of this animation, so the tween sets the pace of the
    // whole run.
    Tween::Float(0, 1, StudyActionTime, show).OnComplete(this, [this, succeeded] { SetStudyResult(succeeded); });
}

void UIWorkshopAffiliation_AutoStudy_Window::SetStudyResult(bool succeeded) {
    ShowToast(TextManager::GetText(succeeded ? "ui_runestudy_succeed" : "ui_runestudy_failed"), Timing::AtOnce);
    SendMessage(Event_Workshop_Affiliation_RuneUpgradeResultUIApply, succeeded);
    // An error may have closed the window while the bar was filling; no further request may follow
    // then.
    if (_closed || IsFinished()) CloseWindow();
    else SendPacket();
}

void UIWorkshopAffiliation_AutoStudy_Window::EndStudy() {
    SendMessageImmediate(Call_InputEvent_Unlock);
    SendMessage(Event_Workshop_Affiliation_AutoStudy_StudyEnd);
}

// Can be called repeatedly, but only the first call acts. The flag is set before the screen closes
// so that OnDestroyImpl finds the run ended and does not unlock or announce it again.
void UIWorkshopAffiliation_AutoStudy_Window::CloseWindow() {
    if (std::exchange(_closed, true)) return;
    EndStudy();
    CloseScreen();
}

void UIWorkshopAffiliation_AutoStudy_Button_Number::SetNumber(int number) {
    _number = number;
    for (const Ref<Label>& label : Numbers) label->SetText(FormatValue(number));
}

void UIWorkshopAffiliation_AutoStudy_Button_Number::AwakeImpl() {
    OnOffTab::AwakeImpl();
    // No number is barred until the window sends the level that was reached.
    Disable->SetActive(false);
}

void UIWorkshopAffiliation_AutoStudy_Button_Number::AddMessageListener() {
    OnOffTab::AddMessageListener();
    AddListener(Event_Workshop_Affiliation_AutoStudy_DisableNumber);
}

void UIWorkshopAffiliation_AutoStudy_Button_Number::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    OnOffTab::OnMessage(msgID, sender, data);
    // A button is barred when its number is reached or passed: level 5 bars 5 as well as 3. A
    // message without a number compares as less and frees the button.
    if (msgID == Event_Workshop_Affiliation_AutoStudy_DisableNumber) Disable->SetActive(data.As<int>() >= _number);
}

void UIWorkshopAffiliation_AutoStudy_Button_Number::OnClickImpl() {
    // A barred button swallows the click, so the selection cannot fall on a goal that lies behind
    // the rune.
    if (!Disable->IsActive()) OnOffTab::OnClickImpl();
}

Any UIWorkshopAffiliation_AutoStudy_Button_Number::GetChoice() const {
    return _number;
}

void UIWorkshopAffiliation_AutoStudy_Button_Upgrade::AddMessageListener() {
    OnOffTab::AddMessageListener();
    // The caption message depends on Type, which therefore has to be set before the listeners are
    // added.
    AddListener({Event_Workshop_Affiliation_AutoStudy_Click_Number, CaptionMessageOf(Type)});
}

void UIWorkshopAffiliation_AutoStudy_Button_Upgrade::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    OnOffTab::OnMessage(msgID, sender, data);
    // The caption message names its type, but a number click does not, so only the button that is
    // on takes the number as its own.
    if (msgID == CaptionMessageOf(Type) ||
        (msgID == Event_Workshop_Affiliation_AutoStudy_Click_Number && On->IsActive()))
        ShowNumber(data.As<int>().value_or(0));
}

void UIWorkshopAffiliation_AutoStudy_Button_Upgrade::ShowNumber(int number) {
    const String caption = Type == AutoStudyType::Type1
                               ? Format("+{0}{1}", number, TextManager::GetText("ui_continuous_enhance"))
                               : Format("{0}{1}", number, TextManager::GetText("ui_continuous_enhance_to"));
    for (const Ref<Label>& label : TapNames) label->SetText(caption);
}

Any UIWorkshopAffiliation_AutoStudy_Button_Upgrade::GetChoice() const {
    return Type;
}

void UIWorkshopAffiliation_AutoStudy_Button_Start::OnClickImpl() {
    SendMessage(Event_Workshop_Affiliation_AutoStudy_Click_Start);
}

void UIWorkshopAffiliation_AutoStudy_Button_Close::OnClickImpl() {
    // Announces the end without unlocking the input, because the lock is taken by SendPacket and
    // not by opening the window.
    SendMessage(Event_Workshop_Affiliation_AutoStudy_StudyEnd);
    CloseScreen();
}
