#include "game/devtools/story/Production_Manager.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Strings.h"
#include "game/devtools/story/StoryFiles.h"

using namespace Internal::StoryFiles;
using Internal::Workbook;

namespace {

String StoryData(const String& path) {
    return Folders::GetWorking() + "/Assets/Resources/Data/StoryData/" + path;
}

/// None for a row without a number.
Ref<Conversation_Sequence> ReadStep(const Workbook& book, int row) {
    const List<String> fields = {book.GetValue(row, 1).ToString()};
    if (fields[0].IsEmpty()) return nullptr;
    for (int column = 2; column < StepColumns; ++column) fields.Add(book.GetText(row, column));
    fields.Add(Any(book.GetFlag(row, StepColumns)).ToString());

    const auto step = New<Conversation_Sequence>(fields);
    step->Emotion += "";
    return step;
}

/// Office programs put one beside each workbook that they have open.
bool IsLock(const String& file) {
    const std::string name = NameOfFile(file);
    return name.starts_with(".~lock.") || name.starts_with("~$");
}

Ref<Conversation_Scenario> ReadScenario(const String& file) {
    const auto scenario = New<ScenarioOfWorkbook>();
    scenario->ScenarioName = Files::ToNative(file).stem().string();
    scenario->Digest = DigestOf(file);
    Workbook book(file);
    book.OpenSheet(Sheet);

    for (int row = FirstRow, last = book.GetLastRow(); row <= last; ++row) {
        const String heading = fmt::format("Scenario Load Fail -> {} / ID : {}\n", NameOfFile(file), row - 1);
        if (const auto step = Reporting(heading, [&] { return ReadStep(book, row); })) scenario->ListSequence.Add(step);
        else Log::Warning("{} / Sequence ID [ {} ] Is Empty", scenario->ScenarioName, row - 1);
    }
    return scenario;
}

} // namespace

Production_Manager::Production_Manager()
    : _docPathFile(Folders::GetWritable() + "/DocFolderPath.txt"), _scenarioDataFolderPath(StoryData("ScenarioData/")),
      _scriptDataFolderPath(StoryData("ScriptData/")),
      _positionPath(StoryData("CharacterPosition/CharacterPosition.csv")) {}

Ref<Production_Manager> Production_Manager::Instance() {
    return RunInstance<Production_Manager>();
}

void Production_Manager::Init() {}

Map<String, Ref<Conversation_Scenario>> Production_Manager::GetScenarioList() const {
    return _scenarioList;
}

Map<String, Ref<Conversation_Text>> Production_Manager::GetTextList() const {
    return _textList;
}

Map<String, Ref<Story_Position>> Production_Manager::PosList() const {
    return _posList;
}

Ref<Conversation_Text> Production_Manager::GetConversationText(const String& key) const {
    const Ref<Conversation_Text> text = _textList.Get(key);
    if (!text) Log::Error("Text [{}] is Not Exist", key);
    return text;
}

Ref<Story_Position> Production_Manager::GetStory_Position(const String& key) const {
    return _posList.Get(key);
}

Ref<Conversation_Scenario> Production_Manager::GetCurrentScenario() const {
    return _curScenario;
}

void Production_Manager::SetCurrentScenario(const Ref<Conversation_Scenario>& scenario) {
    _curScenario = scenario;
    change();
}

void Production_Manager::SetSelectSequence(const Ref<Conversation_Sequence>& sequence) {
    select(sequence);
}

String Production_Manager::GetCurScenarioFileName() const {
    return _curScenarioFileName;
}

void Production_Manager::SetCurScenarioFileName(const String& name) {
    _curScenarioFileName = name;
}

void Production_Manager::SetChangeCallback(const changeScenario& callback) {
    change.Add(callback);
}

void Production_Manager::SetSelectCallback(const selectSequence& callback) {
    select.Add(callback);
}

void Production_Manager::SetChangeStoryPosCallback(const StoryPosChange& callback) {
    posChange.Add(callback);
}

String Production_Manager::GetClientPath() const {
    return _docFolderPath;
}

void Production_Manager::SetClientPath(const String& path) {
    _docFolderPath = path;
    Files::WriteText(_docPathFile, path + "\n");
}

void Production_Manager::LoadDocFolderPath() {
    if (!Files::Exists(_docPathFile)) return;
    const List<String> lines = ReadLines(_docPathFile);
    _docFolderPath = lines.IsEmpty() ? String() : lines.First();
}

String Production_Manager::PathOfScenario(const String& name) const {
    return _docFolderPath + _scenarioPath + FileNamed(name, ".xlsx");
}

String Production_Manager::PathOfScript() const {
    return _docFolderPath + _scriptPath + _curScriptFileName;
}

void Production_Manager::LoadDocuments() {
    LoadDocFolderPath();
    if (_docFolderPath.IsEmpty()) _docFolderPath = Folders::GetWorking() + "/Documents";

    // What has come from another folder must never be saved over this one's workbooks.
    _textList.Clear();
    _scenarioList.Clear();
    SetCurrentScenario(nullptr);

    // What is wrong with one of the three does not keep the writer from the others.
    Guarded([this] {
        if (!Files::Exists(PathOfScript())) ImportStory();
        LoadScript();
    });
    Guarded([this] { LoadPosition(); });
    Guarded([this] {
        Files::MakeFolder(_docFolderPath + _scenarioPath);
        LoadScenarioByFolder();
    });
}

void Production_Manager::LoadScenarioByFolder() {
    Toast("시나리오 로드 중...");
    _scenarioList.Clear();
    bool isComplete = true;
    for (const String& file : Files::ListFiles(_docFolderPath + _scenarioPath)) {
        if (IsLock(file)) continue;
        try {
            const Ref<Conversation_Scenario> scenario = ReadScenario(file);
            _scenarioList.Add(scenario->ScenarioName, scenario);
        } catch (const Error& error) {
            Log::Error("{} is left out: {}", NameOfFile(file), error.GetMessage());
            isComplete = false;
        }
    }
    if (isComplete) Toast("시나리오 로드 성공");
    change();
}

void Production_Manager::LoadScenarioByStoryTool(const String& text, const String& sheetName) {
    Toast("시나리오 로드 중...");
    const auto scenario = New<Conversation_Scenario>();
    scenario->ScenarioName = sheetName;

    const List<String> rows = Strings::Split(text, "/");
    for (int index = 0; index < rows.Count() - 1; ++index) {
        const List<String> fields = Strings::Split(rows[index], "*");
        if (fields.Count() > StepColumns) throw FormatError(fmt::format("Row {} has too many fields", index));
        if (index == 0) continue;

        for (String& field : fields.View())
            if (field == "?") field = "";
        Reporting(fmt::format("{} 시트{} 번째 ID에서 오류가 발생했습니다.", sheetName, index),
                  [&] { scenario->ListSequence.Add(New<Conversation_Sequence>(fields)); });
    }

    _scenarioList.Set(sheetName, scenario);
    SetCurrentScenario(scenario);
    Toast("시나리오 로드 성공");
    change();
}

void Production_Manager::LoadScript(const String& fileName) {
    Toast("스크립트 로드 중...");
    const String name = fileName.IsNone() ? _curScriptFileName : fileName;
    if (!Files::Exists(_docFolderPath + _scriptPath + name)) return Toast("스크립트 로드 실패");
    _curScriptFileName = name;
    Workbook book(PathOfScript());
    book.OpenSheet(Sheet);

    _textList.Clear();
    Reporting("Script Load Fail : ", [&] {
        for (int row = FirstRow, last = book.GetLastRow(); row <= last; ++row) {
            const Ref<Conversation_Text> text = ReadText(book, row);
            if (!text->Text_Key.IsEmpty() && !_textList.TryAdd(text->Text_Key, text))
                throw FormatError("The key " + text->Text_Key + " stands twice");
        }
    });
    Toast("스크립트 로드 성공");
}

void Production_Manager::LoadPosition() {
    if (!Files::Exists(_positionPath)) CreatePositionFile();
    _posList.Clear();
    for (const String& line : ReadLines(_positionPath)) {
        const auto position = New<Story_Position>(Strings::Split(line, "\t"));
        _posList.Add(position->Key, position);
    }
}
