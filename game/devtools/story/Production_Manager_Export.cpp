/*
 * Writes scenarios, texts and positions as lines of tab-separated fields for the game. Each export
 * opens a draft, writes its lines and commits at the end, so an error in between leaves the
 * earlier file in place. Scenarios and new position files come from what is loaded, whereas both
 * script exports read the workbook first. SaveCharacterPosition also hands the new places to the
 * running StoryManager.
 */
#include "engine/files/DraftFile.h"
#include "engine/files/Files.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/devtools/story/Production_Manager.h"
#include "game/devtools/story/StoryFiles.h"
#include "game/screens/story/StoryManager.h"
#include "game/ui/dialogs/Dialogs.h"

using namespace Internal::StoryFiles;

namespace {

/// Without its folder the editor has been started in the wrong place, and the game would never see the file.
std::unique_ptr<DraftFile> TryToOpen(const String& file) {
    // Stays null if the folder is missing or the draft cannot be opened, so callers have to test
    // it before they write.
    std::unique_ptr<DraftFile> draft;
    if (Files::FolderExists(Files::ToNative(file).parent_path().string()))
        Guarded([&] { draft = std::make_unique<DraftFile>(file); });
    return draft;
}

// ImportScenario splits such a line at its tabs again, so the order in FieldsOf is also the format
// of the file.
String LineOf(const Conversation_Sequence& step) {
    List<String> fields;
    for (const Any& field : FieldsOf(step)) fields.Add(field.ToString());
    return Strings::Join(fields, "\t");
}

// A real line break would end the record early when the file is read by lines, so "Hi", a break
// and "you" become "Hi||you".
String LineOf(const Conversation_Text& text) {
    return WithMarkedBreaks(Strings::Join(FieldsOf(text), "\t"));
}

// A place at 10, -5 with scale 1, 1 gives the key, a tab, 10#-5, a tab and 1#1. Unlike the
// scenario export, it throws if the file cannot be opened.
void WritePositions(const String& file, const Map<String, Ref<Story_Position>>& positions) {
    const auto draft = TryToOpen(file);
    if (!draft) throw FileError(file, "written", "its folder is missing or locked");
    for (const auto& [key, place] : positions)
        draft->Write(Format("{0}\t{1}#{2}\t{3}#{4}\n", key, place->Posistion.x, place->Posistion.y, place->Scale.x,
                            place->Scale.y));
    draft->Commit();
}

} // namespace

// Its progress goes into the log as errors, which no filter of a console hides.
bool Production_Manager::ScenarioToCsv(const Ref<Conversation_Scenario>& scenario, const String& path) {
    Log::Error("path = {}", path);
    if (Files::Exists(path)) Log::Error("파일 삭제했음");
    const auto draft = TryToOpen(path);
    if (!draft) return false;
    Log::Error("FullName = {}", absolute(Files::ToNative(path)).string());

    for (int index = 0; const auto& step : scenario->ListSequence) {
        Reporting(fmt::format("Scenario To Csv Fail -> {} / ID : {}\n", scenario->ScenarioName, step->SeqId), [&] {
            Log::Error("{}번째 데이터 = {}", index++, LineOf(*step));
            draft->Write(LineOf(*step) + "\n");
        });
    }
    // Reached only when all steps are written, because Reporting throws the error of a failed step
    // on.
    draft->Commit();
    return true;
}

void Production_Manager::AllScenarioToCsv() {
    ExportScenarios(_scenarioList.Values());
}

void Production_Manager::CurScenarioToCsv() {
    if (_curScenario) ExportScenarios({_curScenario});
    else Toast("선택된 시나리오가 없습니다.");
}

// Stops at the first scenario whose file cannot be opened; those before it are already exported.
void Production_Manager::ExportScenarios(const List<Ref<Conversation_Scenario>>& scenarios) {
    Toast("시나리오 변환중...");
    for (const auto& scenario : scenarios)
        if (!ScenarioToCsv(scenario, _scenarioDataFolderPath + FileNamed(scenario->ScenarioName, ".csv")))
            return Toast("시나리오 변환실패!");
    Toast("시나리오 변환완료!");
}

void Production_Manager::ScriptToCsv() {
    LoadScript(); // it may hold more by now, and half a script must not replace the game's
    const auto draft = TryToOpen(_scriptDataFolderPath + "Script.csv");
    if (!draft) return Toast("스크립트 실패!");
    Toast("스크립트 변환중...");
    // Goes by the loaded texts, so each key gives one line.
    for (const auto& text : _textList.Values())
        Reporting("Script To Csv Fail -> " + text->Text_Key + "\n", [&] { draft->Write(LineOf(*text) + "\n"); });
    draft->Commit();
    Toast("스크립트 변환완료!");
}

// Goes by rows, not by keys, so notes and repeated keys come out as well, and an empty row gives a
// line of nine tabs. Script.xlsx becomes Script.csv in the same folder.
void Production_Manager::XlsxToCsv() {
    if (!Files::Exists(PathOfScript())) return;
    Internal::Workbook book(PathOfScript());
    if (!book.HasSheet(Sheet)) return Log::Error("sheet1 is Not Exist");
    book.OpenSheet(Sheet);

    Reporting("Convert XlsxToCsv Fail -> FileName : " + _curScriptFileName + "\n", [&] {
        DraftFile draft(Files::ToNative(PathOfScript()).replace_extension(".csv").string());
        for (int row = FirstRow, last = book.GetLastRow(); row <= last; ++row)
            draft.Write(LineOf(*ReadText(book, row)) + "\n");
        draft.Commit();
    });
    change();
}

void Production_Manager::CreatePositionFile() {
    const Map<String, Ref<Story_Position>> positions;
    // Several texts may share a resource key, but TryAdd keeps one entry for it. The places in
    // _posList are not carried over into the new file.
    for (const auto& text : _textList.Values())
        if (!text->ResourceKey.IsEmpty()) positions.TryAdd(text->ResourceKey, New<Story_Position>());
    WritePositions(_positionPath, positions);
}

void Production_Manager::SaveCharacterPosition(const Ref<Story_Position>& oldPosition,
                                               const Ref<Story_Position>& newPosition) {
    if (!oldPosition || !_posList.ContainsKey(oldPosition->Key)) return;
    if (Files::Exists(_positionPath)) LoadPosition(); // what it could not read would be lost
    // Stored under the old key, even if the new position carries another one.
    _posList.Set(oldPosition->Key, newPosition);
    // Comes before the game and the listeners are told, so a failed write reaches neither of them.
    WritePositions(_positionPath, _posList);
    StoryManager::Instance()->InitPosition(_posList);
    posChange(newPosition);
    ShowToast("위치 저장 완료");
}
