/*
 * Turns the editor's changes into rows of the scenario and script workbooks. A change of steps
 * alters the current scenario's list in memory first; CommitSteps then numbers the steps, saves
 * through SaveCurScenario, reloads and tells the listeners. A change of a text goes straight into
 * the cells of its row, after which the script is read again. Spoken steps take their speaker and
 * line from _textList, so the script has to be loaded before a scenario that has such steps is
 * saved. A workbook is filled in memory and saved last, so an error on the way leaves the file as
 * it was.
 */
#include "engine/files/Files.h"
#include "engine/text/DateTime.h"
#include "engine/text/Strings.h"
#include "game/devtools/story/Production_Manager.h"
#include "game/devtools/story/StoryFiles.h"

using namespace Internal::StoryFiles;
using Internal::CellStyle;
using Internal::Workbook;

namespace {

// The captions follow the order of FieldsOf for a step, and there must be StepColumns of them,
// since StartSteps reads that many.
constexpr const char* StepHeader[] = {"ID", "대상", "연출", "연출 종류", "표정", "대사", "값", "리소스", "스킵지점"};
// Two keys, four speakers and four lines make up the ten TextColumns, in the order of FieldsOf for
// a text. The first two captions agree, but the first column holds Text_Key and the second
// ResourceKey.
constexpr const char* TextHeader[] = {"키값",         "키값",         "화자(한국어)", "화자(영어)",   "화자(일본어)",
                                      "화자(대만어)", "대사(한국어)", "대사(영어)",   "대사(일본어)", "대사(대만어)"};

// Beside a spoken step stand its Korean speaker and line. They are for the writers' eyes, and never read.
constexpr int SpeakerColumn = 12;
constexpr int LineColumn = 13;

CellStyle StyleOfStep(int row, int column) {
    return {.horizontal = column == 1 ? "left" : nullptr, .middle = row >= FirstRow, .wraps = column == LineColumn};
}

void StartSteps(Workbook& book) {
    book.StartSheet(Sheet);
    for (int column = 1; column <= StepColumns; ++column)
        book.SetValue(1, column, StepHeader[column - 1], StyleOfStep(1, column));
}

// `index` counts from 0 and the header takes row 1, so the step with index 3 lands in row 5.
void WriteStep(Workbook& book, int index, const Conversation_Sequence& step, const Ref<Conversation_Text>& text) {
    const int row = FirstRow + index;
    const auto write = [&](int column, const Any& value) {
        book.SetValue(row, column, value, StyleOfStep(row, column));
    };
    for (int column = 1; const Any& field : FieldsOf(step)) write(column++, field);
    book.SetRowHeight(row, 60);

    if (step.ProdTag != ProductionTag::Text) return;
    // The row is partly filled by now, but only in memory: the exception leaves before SaveSteps,
    // so nothing of it reaches the file.
    if (!text) throw KeyNotFound("The script has no text \"" + step.ScriptKey + "\"");
    write(SpeakerColumn, text->TalkerIn(0));
    write(LineColumn, text->TalkIn(0));
}

// Has to come after the last step, because nothing written to `book` later would be in the file.
// The line column gets a fixed width, as its cells wrap.
void SaveSteps(Workbook& book, const String& file) {
    for (const int column : {4, 6, SpeakerColumn}) book.FitColumn(column);
    book.SetColumnWidth(LineColumn, 90);
    book.Save(file);
}

/// Such a step is left out when the scenario is read, so saving would delete it.
void RefuseStepsWithoutNumber(const Workbook& book, const String& file) {
    // A row counts as a step if its kind is filled in. With "Text" in column 4 and nothing in
    // column 1, row 7 stops the save, while a row that lacks both passes.
    constexpr int KindColumn = 4;
    const auto isEmpty = [&](int row, int column) { return book.GetValue(row, column).ToString().IsEmpty(); };
    for (int row = FirstRow, last = book.GetLastRow(); row <= last; ++row)
        if (isEmpty(row, 1) && !isEmpty(row, KindColumn))
            throw FileError(file, "saved", fmt::format("the step in row {} has no number", row));
}

// Ends in a line break, so that the error's own message, which Reporting appends, stands below it.
String SaveFailure(const String& scenario, int id) {
    return fmt::format("Scenario Save Fail -> {} / ID : {}\n", scenario, id);
}

// Serves a new workbook as well as an opened one. The file is touched by SaveSteps alone, once all
// steps have been written.
void SaveScenarioAs(Workbook& book, const String& file, const Conversation_Scenario& scenario,
                    const Map<String, Ref<Conversation_Text>>& texts) {
    StartSteps(book);
    for (int index = 0; const auto& step : scenario.ListSequence)
        Reporting(SaveFailure(scenario.ScenarioName, step->SeqId),
                  [&] { WriteStep(book, index++, *step, texts.Get(step->ScriptKey)); });
    SaveSteps(book, file);
}

// Builds the step from strings in the order of FieldsOf, just as ImportScenario does from a split
// line. The step shows the text in the "TextBox" and carries its key and resource key.
Ref<Conversation_Sequence> StepThatSays(const Conversation_Text& text, int number) {
    return New<Conversation_Sequence>(List<String>{fmt::to_string(number), "TextBox", "", "Text", "0", text.Text_Key,
                                                   "", text.ResourceKey + "", "False"});
}

// Leaves out Text_Key and ResourceKey, so two texts that differ only in these count as the same,
// and ModifyScript then reports a failure.
bool SayTheSame(const Conversation_Text& a, const Conversation_Text& b) {
    for (int column = 0; column < Conversation_Text::ColumnCount; ++column)
        if (a.TalkerIn(column) != b.TalkerIn(column) || a.TalkIn(column) != b.TalkIn(column)) return false;
    return true;
}

} // namespace

// If a key occurs on several lines, the last one wins, because Set replaces the earlier text.
void Production_Manager::ImportStory() {
    for (const String& line : ReadLines(_scriptDataFolderPath + "Script.csv")) {
        const auto text = New<Conversation_Text>(Strings::Split(line, "\t"));
        _textList.Set(text->Text_Key, text);
    }
    // The script has to come before the scenarios: a spoken step whose key is missing from
    // _textList would end the import of its scenario.
    CsvToXlsx();

    // There is no second import, so one that fails does not keep out the others.
    for (const String& file : Files::ListFiles(_scenarioDataFolderPath)) Guarded([&] { ImportScenario(file); });
}

void Production_Manager::ImportScenario(const String& file) {
    const auto scenario = New<Conversation_Scenario>();
    scenario->ScenarioName = Files::ToNative(file).stem().string();
    // A workbook that exists is kept, as it may hold work that the game's file lacks.
    if (Files::Exists(PathOfScenario(scenario->ScenarioName))) return;
    for (const String& line : ReadLines(file))
        scenario->ListSequence.Add(New<Conversation_Sequence>(Strings::Split(line, "\t")));
    Workbook book;
    SaveScenarioAs(book, PathOfScenario(scenario->ScenarioName), *scenario, _textList);
}

void Production_Manager::CreateScenario(const String& fileName, const List<Ref<Conversation_Text>>& texts) {
    Toast("시나리오 생성 중...");
    String file = PathOfScenario(fileName);
    if (Files::Exists(file)) file = PathOfScenario(fileName + "_" + DateTime::Now().ToString("yyyyMMddHHmm"));
    // The added time goes down to the minute, so a second scenario of the same name within that
    // minute still finds its file taken. It throws here and overwrites nothing.
    if (Files::Exists(file)) throw FileError(file, "created", "it is there already");

    // Without texts this still makes a workbook, which has just the header row.
    Workbook book;
    StartSteps(book);
    for (int index = 0; index < texts.Count(); ++index)
        Reporting(SaveFailure(fileName, index),
                  [&] { WriteStep(book, index, *StepThatSays(*texts[index], index + 1), texts[index]); });
    SaveSteps(book, file);
    Toast("시나리오 생성 성공");
}

bool Production_Manager::ModifyScenarioName(const Ref<Conversation_Scenario>& scenario, const String& newName) {
    Toast("시나리오 수정 중...");
    const String oldName = scenario->ScenarioName;
    // Keeping the same name fails too, since its workbook is then found under the new name.
    if (!Files::Exists(PathOfScenario(oldName)) || Files::Exists(PathOfScenario(newName))) {
        Toast("시나리오 수정 실패");
        return false;
    }

    // The digest is taken from the file's contents and not from its name, so an open scenario can
    // still be saved after the move.
    Files::Move(PathOfScenario(oldName), PathOfScenario(newName));
    // Or no further change to the open scenario would find its workbook.
    if (_curScenario && _curScenario->ScenarioName == oldName) _curScenario->ScenarioName = newName;
    Toast("시나리오 수정 성공");
    return true;
}

void Production_Manager::DeleteScenario(const Ref<Conversation_Scenario>& scenario) {
    if (!Files::Delete(PathOfScenario(scenario->ScenarioName))) return Toast("시나리오 제거 실패");
    // Compared by name, as the caller may hold another record of the same scenario. A reload keeps
    // the current record, so the deleted one would otherwise stay open.
    if (_curScenario && _curScenario->ScenarioName == scenario->ScenarioName) _curScenario = nullptr;
    Toast("시나리오 제거 성공");
    LoadScenarioByFolder();
}

void Production_Manager::SaveScenario(const String&) {}

// A missing scenario or workbook gives false, while whatever goes wrong later is thrown on after
// the failure toast.
bool Production_Manager::SaveCurScenario() {
    constexpr char Failure[] = "시나리오 저장 실패...";
    Toast("시나리오 저장 중...");
    if (!_curScenario || !Files::Exists(PathOfScenario(_curScenario->ScenarioName))) {
        Toast(Failure);
        return false;
    }

    const String file = PathOfScenario(_curScenario->ScenarioName);
    // Null for a record that was not read from a workbook. Such a record has no digest, so it is
    // saved without the comparison.
    const auto opened = _curScenario.As<ScenarioOfWorkbook>();
    try {
        Workbook book(file);
        book.OpenSheet(Sheet); // one without it is no scenario's
        if (opened && opened->Digest != DigestOf(file))
            throw FileError(file, "saved", "it has changed since the scenario was read");
        // Has to run before SaveScenarioAs, while `book` still holds the rows as the writers left
        // them.
        RefuseStepsWithoutNumber(book, file);
        SaveScenarioAs(book, file, *_curScenario, _textList);
        // The save has changed the file's bytes, and the current record outlives a reload. With
        // the old digest, its next save would be refused as if a writer had changed the workbook.
        if (opened) opened->Digest = DigestOf(file);
    } catch (const Error&) {
        Toast(Failure);
        throw;
    }
    Toast("시나리오 저장 완료");
    return true;
}

void Production_Manager::ExtractScenario() {
    Toast("시나리오 추출 중...");
    const Map<String, List<Ref<Conversation_Text>>> groups;
    for (const auto& [key, text] : _textList) {
        // "Gate_Guard_01" and "Gate_Guard_02" both go to the group "Gate_Guard". A key without "_"
        // belongs to no group and is skipped.
        const size_t end = key.Str().rfind('_');
        if (end == std::string::npos) continue;
        const String prefix = key.Str().substr(0, end);
        // Makes the list for the first text of a group and leaves it alone for the others.
        groups.TryAdd(prefix, {});
        groups[prefix].Add(text);
    }

    for (const auto& [prefix, texts] : groups) CreateScenario(prefix, texts);
    Toast("시나리오 추출 성공");
    LoadScenarioByFolder();
}

void Production_Manager::AddScequence(const Ref<Conversation_Sequence>& sequence) {
    Toast("시퀀스 생성 중");
    // A number below 1 would give a negative index.
    if (!_curScenario || sequence->SeqId < 1) return Toast("시퀀스 생성 실패");
    const auto steps = _curScenario->ListSequence;
    // `steps` shares its items with the scenario, so this changes the scenario itself. With five
    // steps, number 3 goes to index 2 and moves the later ones back, while number 99 is cut to
    // index 5 and so goes to the end.
    steps.Insert(std::min(sequence->SeqId - 1, steps.Count()), sequence);
    CommitSteps("시퀀스 생성");
}

void Production_Manager::ModifySequence(const Ref<Conversation_Sequence>& oldSequence,
                                        const Ref<Conversation_Sequence>& newSequence) {
    Toast("시퀀스 수정 중...");
    const int index = _curScenario ? _curScenario->ListSequence.IndexOf(oldSequence) : -1;
    if (index < 0) return Toast("시퀀스 수정 실패");
    // The number that the new step brings does not matter, because CommitSteps gives it the one of
    // its place.
    _curScenario->ListSequence[index] = newSequence;
    CommitSteps("시퀀스 수정");
}

void Production_Manager::RemoveSequence(const Ref<Conversation_Sequence>& sequence) {
    Toast("시퀀스 제거 중");
    if (!_curScenario || !_curScenario->ListSequence.Remove(sequence)) return Toast("시퀀스 제거 실패");
    CommitSteps("시퀀스 제거");
}

// `position` is the place in the finished list: moving A to 2 in A, B, C, D first leaves B, C, D
// and then gives B, C, A, D. The count is taken after the removal, so a position of 9 becomes 3,
// the end. A step that is not in the list moves nothing, but the scenario is saved all the same.
bool Production_Manager::ChangeSequenceOrder(const Ref<Conversation_Sequence>& sequence, int position) {
    if (!_curScenario) return false;
    const auto steps = _curScenario->ListSequence;
    const auto moved = sequence; // which may be the list's own item
    if (steps.Remove(moved)) steps.Insert(std::clamp(position, 0, steps.Count()), moved);
    return CommitSteps(nullptr);
}

// Expects a current scenario, which its callers have checked, and a list that is already changed.
// The numbers become 1, 2, 3 and so on without gaps. If the save fails or throws, there is no
// reload and no change().
bool Production_Manager::CommitSteps(const String& outcome) {
    for (int number = 1; const auto& step : _curScenario->ListSequence) step->SeqId = number++;
    const bool saved = SaveCurScenario();
    if (!outcome.IsNone()) Toast(outcome + (saved ? " 성공" : " 실패"));
    if (!saved) return false;

    // Comes before change(), so that listeners find the new state when they ask for it.
    LoadScenarioByFolder();
    change();
    return true;
}

void Production_Manager::ModifyScript(const Ref<Conversation_Text>& oldText, const Ref<Conversation_Text>& newText) {
    Toast("대사 수정 중...");
    const bool isChange = oldText && newText && !SayTheSame(*oldText, *newText);
    // The order of the tests matters: WriteScriptRow reads both texts and looks up the new key in
    // _textList without checking.
    if (!isChange || !_textList.ContainsKey(newText->Text_Key) || !WriteScriptRow(*oldText, *newText))
        return Toast("대사 수정 실패");

    LoadScript();
    Toast("대사 수정 성공");
    change();
}

// Compares three states of each field: as it was read, as it stands in the workbook now, and as it
// shall be. If "Hi" shall become "Hello", a cell that still says "Hi" is written, but one that now
// says "Hey" stops the save. A field that the editor left alone is skipped, so a writer's change
// there survives.
bool Production_Manager::WriteScriptRow(const Conversation_Text& oldText, const Conversation_Text& newText) {
    if (!Files::Exists(PathOfScript())) return false;
    Workbook book(PathOfScript());
    book.OpenSheet(Sheet);

    for (int row = FirstRow, last = book.GetLastRow(); row <= last; ++row) {
        // Only the first row with the key is handled, as the return below ends the search.
        if (book.GetText(row, 1) != newText.Text_Key) continue;
        return Reporting("Script Modify Fail -> ID : " + newText.Text_Key + "\n", [&] {
            const bool isOwn = newText.Text_Key == oldText.Text_Key;
            // If the keys differ, `oldText` describes another row, so the earlier state of this
            // one comes from _textList.
            const List<String> before = FieldsOf(isOwn ? oldText : *_textList[newText.Text_Key]);
            const List<String> now = FieldsOf(*ReadText(book, row));
            const List<String> after = FieldsOf(newText);
            for (int column = 0; column < TextColumns; ++column) {
                if (after[column] == before[column]) continue;
                if (now[column] != before[column]) {
                    Log::Error("{} is not saved: it has changed since it was read", newText.Text_Key);
                    // Leaves before the save, so fields already set in this loop do not reach the
                    // file either.
                    return false;
                }
                book.SetValue(row, column + 1, after[column]);
            }
            book.Save(PathOfScript());
            return true;
        });
    }
    return false;
}

void Production_Manager::CsvToXlsx() {
    const bool isNew = !Files::Exists(PathOfScript());
    if (!isNew) LoadScript(); // it may hold more by now, and what cannot be read must not get lost
    Workbook book = isNew ? Workbook() : Workbook(PathOfScript());
    if (isNew) book.StartSheet(Sheet);
    else book.OpenSheet(Sheet);
    for (int column = 1; column <= TextColumns; ++column)
        book.SetValue(1, column, TextHeader[column - 1],
                      CellStyle{.horizontal = "center", .middle = true, .filled = true});

    Reporting("Convert CsvToXlsx Fail -> FileName : " + _curScriptFileName + "\n", [&] {
        // Texts and rows are paired by order, not by key. With keys in rows 2 and 4 and a note in
        // row 3, the first text goes to row 2 and the second to row 4. Once past `last`, the
        // remaining texts are appended below.
        for (int row = FirstRow, last = book.GetLastRow(); const auto& text : _textList.Values()) {
            while (row <= last && book.GetText(row, 1).IsEmpty()) ++row; // what has no key is a note of the writers
            for (int column = 1; const String& field : FieldsOf(*text)) {
                // A formula stays as the writers made it instead of being replaced by its result.
                // The column still advances, so the fields after it keep their places.
                if (!book.HasFormula(row, column)) book.SetValue(row, column, WithMarkedBreaks(field));
                ++column;
            }
            ++row;
        }
        // An existing workbook keeps the widths that its writers have chosen.
        if (isNew && !_textList.IsEmpty())
            for (int column = 1; column < TextColumns; ++column) book.SetColumnWidth(column, 20);
        book.Save(PathOfScript());
    });
    change();
}
