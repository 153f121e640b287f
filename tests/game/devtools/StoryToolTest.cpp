/*
 * Runs the store behind a story editor, and the editor's own scene, against real files in a
 * temporary folder. Python scripts play the writers: they make the workbooks, change them behind
 * the store's back and read what it has saved. An edit goes from the open scenario into its
 * workbook and is read back into the scenario list, while exports turn scenarios and script into
 * the tab-separated files that the game reads. Where a save is refused or fails, whole files are
 * compared to show that nothing was written. The client path has to be set before documents are
 * loaded, and a scenario opened before its steps are edited.
 */
#include "engine/device/Application.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "engine/text/DateTime.h"
#include "engine/text/Strings.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/devtools/story/Production_Manager.h"
#include "game/devtools/story/ToolWindows.h"
#include "game/screens/story/StoryManager.h"
#include "game/screens/story/scenes/UIStoryViewer.h"
#include "tests/support/FullDisk.h"
#include "tests/support/Game.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Screens.h"
#include "tests/support/Session.h"
#include "tests/support/TempFolder.h"
#include "tests/support/WorkingFolder.h"

using enum MessageID;
using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {

// The path is relative, so it leads into whatever working folder the test has set. The closing
// slash lets a file name be appended directly.
constexpr char StoryData[] = "Assets/Resources/Data/StoryData/";

/// What the writers have made, with a program that shares no code with the editor. Beside each "Sheet1" stands a sheet
/// of their own.
constexpr char Documents[] = R"(
def save(file, rows):
    book = openpyxl.Workbook()
    book.active.title = 'Sheet1'
    for row in [['header']] + rows: book.active.append(row)
    notes = book.create_sheet('Notes')
    notes.append(['keep & <me>', '=1+2'])
    notes['A1'].font = openpyxl.styles.Font(bold=True)
    notes.print_area = 'A1:B1'
    book.save(file)
save('Docs/Story/Scipt/Script.xlsx', [
    ['ch1_001', 'rowan', '로완', 'Rowan', None, None, '하나||둘', 'one||two', None, '一'],
    [None, 'stray'],
    ['ch2_001', 'pip', '핍', 'Pip', None, None, '셋', 'three', None, '三'],
    ['intro', None, None, None, None, None, '넷', 'four', None, '四'],
    ['ch1_002', 'rowan', '로완', 'Rowan', None, None, '다섯', 'five', None, '五']])
save('Docs/Story/Scenario/ch1.xlsx', [
    [1, 'TextBox', None, 'Text', None, 'ch1_001', None, 'rowan', False],
    [None, 'a row without a number'],
    [2, 'None', None, 'Delay', None, None, '0.5', None, True],
    ['3', 'Left', 'In', 'Fade', 'joy', None, None, 'pip', False]])
)";

/// A working folder of the test's own, with an empty place for the game's story.
class StoryFolder : public testing::Test {
protected:
    StoryFolder() {
        for (const char* data : {"ScenarioData", "ScriptData", "CharacterPosition"})
            fs::create_directories(StoryData + std::string(data));
    }

    /// Gives what the script has printed.
    std::string Python(const std::string& script) const {
        // The import goes in front of each script. PYTHONUTF8=1 makes Python print UTF-8 whatever
        // the locale, which the Korean texts need, and the output goes to a file because
        // std::system returns only a status.
        folder.Write("script.py", "import openpyxl\n" + script);
        if (std::system("PYTHONUTF8=1 /usr/bin/python3 script.py > printed.txt") != 0)
            throw Error("The script has failed");
        // Trimming drops the line end of the last print, so expected texts can stop at their last
        // visible character.
        return Strings::Trim(Files::ReadText("printed.txt"));
    }

    static std::string Exported(const String& file) { return Files::ReadText(StoryData + file); }

    /// An export tells its progress in error lines.
    static void ExpectExport(int steps, bool replaces = false) {
        // These expectations have to be set before the export runs. Steps count from 0, so
        // ExpectExport(2) expects "0번째 데이터 = " and "1번째 데이터 = ". With replaces, the line about the
        // deleted old file is expected too.
        ExpectError("path = ");
        if (replaces) ExpectError("파일 삭제했음");
        ExpectError("FullName = ");
        for (int step = 0; step < steps; ++step) ExpectError(fmt::format("{}번째 데이터 = ", step));
    }

    // Both members are set up before the constructor's body runs, so the folders made there land
    // in the temporary place. The order of the two counts, as the second takes its path from the
    // first.
    TempFolder folder;
    WorkingFolder working{folder.GetPath()};
};

// The store is a singleton, so each test points it at its own folder and loads anew. The bus log
// is a member and therefore stands before the constructor's body, early enough to hear the toasts
// of the first loading.
class StoryStore : public StoryFolder {
protected:
    StoryStore() {
        for (const char* place : {"Docs/Story/Scipt", "Docs/Story/Scenario"}) fs::create_directories(place);
        Python(Documents);
        store->SetClientPath((folder.GetPath() / "Docs").string());
        store->LoadDocuments();
        store->SetCurrentScenario(store->GetScenarioList()["ch1"]);
    }

    /// Changes the first sheet of a workbook, as its writer may do at any time. Gives the whole file.
    std::string Write(const std::string& workbook, const std::string& changes) const {
        // The changes can use "book" and "sheet", the first sheet by position and not by name. The
        // returned bytes let a test show later that the store has left the file alone.
        Python(fmt::format("book = openpyxl.load_workbook('Docs/Story/{0}')\nsheet = book.worksheets[0]\n{1}\n"
                           "book.save('Docs/Story/{0}')",
                           workbook, changes));
        return ReadWholeFile("Docs/Story/" + workbook);
    }

    // The nine texts are the cells of a row in the order of the sheet: number, target, direction,
    // its kind, expression, text key, value, resource and skip point.
    static Ref<Conversation_Sequence> Step(int number, const String& kind, const String& scriptKey = "") {
        return New<Conversation_Sequence>(
            List<String>{fmt::to_string(number), "TextBox", "", kind, "", scriptKey, "", "", "False"});
    }

    /// As they have been read back from the workbook.
    std::string SavedSteps(const String& name = "ch1") const {
        // Each step gives its number, its kind and a blank, as in "1Text 2Delay ", so the expected
        // strings end with a blank.
        std::string steps;
        for (const auto& step : store->GetScenarioList()[name]->ListSequence)
            steps += fmt::format("{}{} ", step->SeqId, EnumName(step->ProdTag));
        return steps;
    }

    // These are the steps of the open scenario, while SavedSteps looks into the scenario list. The
    // two can differ, because reloading the list leaves the open scenario as it was.
    List<Ref<Conversation_Sequence>> Steps() const { return store->GetCurrentScenario()->ListSequence; }
    std::string LastToast() const { return bus.Last(Call_Popup_ShowToast).ToString(); }

    BusLog bus;
    const Ref<Production_Manager> store = Production_Manager::Instance();
};

/// The editor's scene, on a copy of the demo's story.
class StoryEditor : public StoryFolder {
protected:
    StoryEditor() {
        // The folders exist already but are empty. That matters, since fs::copy with recursive
        // alone fails on a file that is already there.
        fs::copy(SOURCE_FOLDER "/demo/workspace/" + std::string(StoryData), StoryData, fs::copy_options::recursive);
        LaunchOptions options;
        options.userFolder = Folders::GetUser();
        options.firstScene = "StoryToolScene";
        Application::Start(options);
        StepFrames(3);
        TextManager::ChangeLanguage(TextManager::Language::EN, true);
        Click({"ToolsButton", "UpButton"});
    }
    // The derived destructor runs first, so the application ends while its working folder still
    // exists. MakesAScenarioThatTheGamePlays also calls End itself, and there this is the second
    // call.
    ~StoryEditor() override { Application::End(); }

    static void Click(std::initializer_list<String> paths) {
        for (const String& path : paths) {
            Tap(path);
            // The frames between taps let a window or list entry appear before the next path is
            // looked up.
            StepFrames(2);
        }
    }

    static void Type(const String& path, const String& text) {
        FindActive(path)->GetComponent<TextInput>()->SetText(text);
    }

    static void Choose(const String& path, const String& option) {
        const auto list = FindActive(path)->GetComponent<Dropdown>();
        // A failed ASSERT leaves only this helper. The calling test goes on with the old choice
        // and is marked as failed.
        ASSERT_TRUE(list->GetOptions().Contains(option)) << option;
        list->SetIndex(list->GetOptions().IndexOf(option));
    }

    // This needs the scenario page of the tools in sight, where the constructor's clicks have led.
    static void Open(const String& scenario) {
        Type("InputSearch", scenario);
        Click({"Find", "Scenarios/" + scenario, "LoadScenarioButton"});
    }

    /// Once the toasts have gone.
    static void Look(const std::string& name) {
        StepSeconds(4);
        TakePicture("devtools/story-" + name);
    }
};

} // namespace

TEST_F(StoryStore, SavesItsSheetAndKeepsTheWritersOwn) {
    // The row that has only 'stray' in its second cell lacks a key and gives no text. The others
    // keep the order of the sheet.
    EXPECT_THAT(store->GetTextList().Keys(), ElementsAre("ch1_001", "ch2_001", "intro", "ch1_002"));
    // The row without a number is passed over, and the '3' that was stored as text counts as the
    // number 3.
    EXPECT_EQ(SavedSteps(), "1Text 2Delay 3Fade ");
    store->AddScequence(Step(2, "Text", "ch1_002"));
    store->SaveCurScenario();

    // The writers' sheet has to keep its bold type, formula and print area. In the store's sheet,
    // columns L and M add the speaker and the text that the key stands for, with "||" turned into
    // a line break: "하나||둘" becomes '하나\n둘'. An empty string prints as '' and a missing cell as
    // nothing.
    EXPECT_EQ(Python(R"(
book = openpyxl.load_workbook('Docs/Story/Scenario/ch1.xlsx')
notes, sheet = book.worksheets
print(book.sheetnames, notes['A1'].value, notes['A1'].font.b, notes['B1'].value, 'B$1' in str(notes.print_area))
for row in sheet.values: print('|'.join('' if cell is None else repr(cell) for cell in row))
print(sheet.row_dimensions[2].height, sheet['B2'].alignment.vertical, sheet['A2'].alignment.horizontal,
      sheet['M2'].alignment.wrap_text, sheet.column_dimensions['M'].width)
)"),
              R"(['Notes', 'Sheet1'] keep & <me> True =1+2 True
'ID'|'대상'|'연출'|'연출 종류'|'표정'|'대사'|'값'|'리소스'|'스킵지점'||||
1|'TextBox'||'Text'|''|'ch1_001'|''|'rowan'|False|||'로완'|'하나\n둘'
2|'TextBox'|''|'Text'|''|'ch1_002'|''|''|False|||'로완'|'다섯'
3|'None'||'Delay'|''||'0.5'||True||||
4|'Left'|'In'|'Fade'|'joy'||''|'pip'|False||||
60.0 center left True 90.0)");
}

TEST_F(StoryStore, ReadsWhatAnOfficeProgramHasMadeOfItsWorkbooks) {
    // A workbook is a zip of XML parts. All of them are read before the file is opened for
    // writing, which empties it. The script then spells the sheet's name differently and turns
    // each true cell into a number 1 with the formula TRUE().
    Python(R"(
import zipfile
for file in ['Docs/Story/Scipt/Script.xlsx', 'Docs/Story/Scenario/ch1.xlsx']:
    with zipfile.ZipFile(file) as book: parts = {name: book.read(name) for name in book.namelist()}
    with zipfile.ZipFile(file, 'w') as book:
        for name, xml in parts.items():
            xml = xml.replace(b'name="Sheet1"', b'name="sheet1 -1"')
            book.writestr(name, xml.replace(b't="b"><v>1</v>', b't="n"><f aca="false">TRUE()</f><v>1</v>'))
)");
    store->LoadDocuments();
    EXPECT_EQ(store->GetTextList().Count(), 4);
    store->SetCurrentScenario(store->GetScenarioList()["ch1"]);
    // The Delay step's True is now the number 1 behind a formula and must still count as true.
    EXPECT_TRUE(Steps()[1]->IsSkipPoint);
    store->RemoveSequence(Steps().Last());
    EXPECT_EQ(SavedSteps(), "1Text 2Delay ");
    EXPECT_EQ(Python("print(openpyxl.load_workbook('Docs/Story/Scenario/ch1.xlsx').sheetnames)"),
              "['Notes', 'sheet1 -1']")
        << "a formula of the writers may name it";
}

TEST_F(StoryStore, NumbersTheStepsAfterEachChange) {
    // Numbers start at 1, so 0 is refused.
    store->AddScequence(Step(0, "Move"));
    EXPECT_EQ(LastToast(), "시퀀스 생성 실패");
    // This step has the number and key of the first one but is a new object that the open scenario
    // does not hold.
    store->RemoveSequence(Step(1, "Text", "ch1_001"));
    EXPECT_EQ(LastToast(), "시퀀스 제거 실패");

    // A number past the end means the end: 99 becomes 4, and then 5 once Shake has been put in at
    // 1.
    store->AddScequence(Step(99, "Move"));
    store->AddScequence(Step(1, "Shake"));
    EXPECT_EQ(SavedSteps(), "1Shake 2Text 3Delay 4Fade 5Move ");
    // The target is an index from 0, unlike the steps' numbers. The order becomes Move, Shake,
    // Text, Delay, Fade; then BGM takes the place of Text, its 77 being ignored, and Shake goes.
    store->ChangeSequenceOrder(Steps().Last(), 0);
    store->ModifySequence(Steps()[2], Step(77, "BGM"));
    store->RemoveSequence(Steps()[1]);
    EXPECT_EQ(SavedSteps(), "1Move 2BGM 3Delay 4Fade ");
}

TEST_F(StoryStore, FollowsTheOpenScenarioThroughARenameAndADelete) {
    // A name that is taken gets an underscore and the time down to the minute. With the clock held
    // still, a second creation makes the same name again and fails.
    WallClock::Set(DateTime::FromParts(2030, 1, 2, 15, 4));
    store->CreateScenario("ch1", nullptr);
    EXPECT_THROW(store->CreateScenario("ch1", nullptr), FileError);
    EXPECT_THROW(store->CreateScenario("../ch1", nullptr), ArgumentError);
    store->LoadScenarioByFolder();
    EXPECT_FALSE(store->ModifyScenarioName(store->GetScenarioList()["ch1"], "ch1_203001021504"));

    EXPECT_TRUE(store->ModifyScenarioName(store->GetScenarioList()["ch1"], "dawn"));
    // The open scenario now belongs to the renamed workbook, so this edit has to be saved under
    // "dawn".
    store->RemoveSequence(Steps().First());
    EXPECT_EQ(SavedSteps("dawn"), "1Delay 2Fade ");
    store->DeleteScenario(store->GetScenarioList()["dawn"]);
    EXPECT_FALSE(store->GetCurrentScenario());
    EXPECT_THAT(store->GetScenarioList().Keys(), ElementsAre("ch1_203001021504"));
}

TEST_F(StoryStore, AFailedSaveSaysSoAndLeavesTheOldFileWhole) {
    const String workbook = "Docs/Story/Scenario/ch1.xlsx";
    const std::string before = ReadWholeFile(workbook.Str());
    // An export that works comes first, so that there is an old file which the failing one could
    // spoil.
    store->ScriptToCsv();
    const std::string script = Exported("ScriptData/Script.csv");
    {
        // The scope ends the full disk before the next failure, which has to come from a key
        // without a text and not from the disk.
        const FullDisk disk(40);
        EXPECT_THROW(store->RemoveSequence(Steps().Last()), FileError);
        EXPECT_EQ(LastToast(), "시나리오 저장 실패...");
        ExpectError("Script To Csv Fail -> ch1_001");
        EXPECT_THROW(store->ScriptToCsv(), FileError);
    }
    ExpectError("Scenario Save Fail -> ch1 / ID : 2\n");
    EXPECT_THROW(store->AddScequence(Step(2, "Text", "unwritten")), Error);
    EXPECT_EQ(ReadWholeFile(workbook.Str()), before);
    EXPECT_EQ(Exported("ScriptData/Script.csv"), script);

    // With its workbook gone, a removal ends in a toast, whereas the failed write above threw.
    Files::Delete(workbook);
    store->RemoveSequence(Steps()[1]);
    EXPECT_EQ(LastToast(), "시퀀스 제거 실패");
}

TEST_F(StoryStore, NamesTheScenarioThatItCannotReadAndShowsAllOthers) {
    int changes = 0;
    store->SetChangeCallback({nullptr, [&] { ++changes; }});
    const auto loadWithout = [&](const String& spoilt) {
        ExpectError(spoilt + " is left out");
        store->LoadScenarioByFolder();
        EXPECT_THAT(store->GetScenarioList().Keys(), ElementsAre("ch1"));
        EXPECT_EQ(LastToast(), "시나리오 로드 중...");
        // The callback has to come once for each load. The exchange also sets the counter back to
        // 0 for the next one.
        EXPECT_EQ(std::exchange(changes, 0), 1);
    };
    // All changes hit row 4, which holds step 2. The message says "ID : 3" because it counts rows
    // below the header, the one without a number included. Cells are strict about their type: a
    // number as value or the text 'True' as skip point spoils the file.
    for (const char* change :
         {"['A4'] = 2.5", "['B4'] = 'Nowhere'", "['D4'] = None", "['G4'] = 7", "['I4'] = 'True'"}) {
        SCOPED_TRACE(change);
        Python(fmt::format("book = openpyxl.load_workbook('Docs/Story/Scenario/ch1.xlsx')\nbook.active{}\n"
                           "book.save('Docs/Story/Scenario/a.xlsx')",
                           change));
        ExpectError("Scenario Load Fail -> a.xlsx / ID : 3\n");
        loadWithout("a.xlsx");
    }
    folder.Write("Docs/Story/Scenario/a.xlsx", "no workbook");
    loadWithout("a.xlsx");
    Files::Delete("Docs/Story/Scenario/a.xlsx");

    // The locks of two office programs.
    for (const char* lock : {".~lock.ch1.xlsx#", "~$ch1.xlsx"})
        folder.Write(std::string("Docs/Story/Scenario/") + lock, "writer");
    // The success toast shows that neither lock was taken for an unreadable scenario. The second
    // one does end in .xlsx, so the ending alone cannot tell it from a workbook.
    store->LoadScenarioByFolder();
    EXPECT_EQ(LastToast(), "시나리오 로드 성공");
}

TEST_F(StoryStore, FillsANewFolderButForTheScenariosThatLackAText) {
    folder.Write(StoryData + std::string("ScriptData/Script.csv"), "k\t\t\t\t\t\tline\t\t\t\n");
    for (const auto& [name, key] : {std::pair("a", "unwritten"), {"b", "k"}})
        folder.Write(fmt::format("{}ScenarioData/{}.csv", StoryData, name),
                     fmt::format("1\tTextBox\t\tText\t\t{}\t\t\tFalse\n", key));
    // Nothing has been made in "New" yet, so its workbooks come from the game's exported files
    // written above. Scenario "a" uses a key that the script lacks and is left out, while "b" uses
    // "k" and is kept.
    store->SetClientPath((folder.GetPath() / "New").string());
    ExpectError("Scenario Save Fail -> a / ID : 1\n");
    ExpectError("KeyNotFound: The script has no text");
    store->LoadDocuments();
    EXPECT_THAT(store->GetTextList().Keys(), ElementsAre("k"));
    EXPECT_THAT(store->GetScenarioList().Keys(), ElementsAre("b"));
}

TEST_F(StoryStore, ReadsASheetFromOneText) {
    // Slashes part the rows, stars the cells, and "?" stands for an empty cell. The first piece is
    // the header and the one after the last slash is dropped. The scenario read this way becomes
    // the open one.
    store->LoadScenarioByStoryTool("header/1*TextBox*?*Text*?*k1*?*?*False/ignored", "sent");
    ASSERT_EQ(Steps().Count(), 1);
    EXPECT_EQ(std::pair(Steps()[0]->ScriptKey, Steps()[0]->Emotion), std::pair(String("k1"), String("")));

    ExpectError("bad 시트1 번째 ID에서 오류가 발생했습니다.");
    // The "x" stands where the step's number belongs. Nothing of the failed sheet may enter the
    // list.
    EXPECT_THROW(store->LoadScenarioByStoryTool("header/x*TextBox*?*Text*?*k1*?*?*False/", "bad"), FormatError);
    EXPECT_FALSE(store->GetScenarioList().ContainsKey("bad"));
}

TEST_F(StoryStore, RewritesOneTextAndConvertsTheScript) {
    // Row 6 is ch1_002 and column H its English text. The store has read 'five' there and does not
    // know of the 'V'.
    Write("Scipt/Script.xlsx", "sheet['H6'] = 'V'");
    const auto changed =
        New<Conversation_Text>(List<String>{"ch1_002", "pip", "로완", "Rowan", "", "", "다섯", "five", "", "五"});
    store->ModifyScript(store->GetConversationText("ch1_002"), changed);
    EXPECT_EQ(LastToast(), "대사 수정 실패") << "another picture alone is no change";
    changed->ListTalk[2] = " ご\nご ";
    store->ModifyScript(store->GetConversationText("ch1_002"), changed);
    const std::string lastRow = "book = openpyxl.load_workbook('Docs/Story/Scipt/Script.xlsx')\n"
                                "print(book.sheetnames, list(book.worksheets[0].values)[-1][7:9])";
    // Of the English and Japanese cells, only the Japanese one that was changed is written. The
    // writer's 'V' survives although the handed-over text still says "five".
    EXPECT_EQ(Python(lastRow), R"(['Sheet1', 'Notes'] ('V', ' ご\nご '))");

    // Both cells concern the two refusals that follow: J6 is the Chinese text which is about to be
    // changed, and H4 belongs to ch2_001, which the text is to replace under its new key.
    const std::string rewritten = Write("Scipt/Script.xlsx", "sheet['J6'] = 'VI'; sheet['H4'] = 'drei'");
    // The copy keeps the list that went to the store with the last change from being altered here.
    changed->ListTalk = changed->ListTalk.Copy();
    changed->ListTalk[3] = "五!";
    for (const char* key : {"ch1_002", "ch2_001"}) { // the text itself, and another one that it is to replace
        changed->Text_Key = key;
        ExpectError(key + std::string(" is not saved"));
        store->ModifyScript(store->GetConversationText("ch1_002"), changed);
        EXPECT_EQ(LastToast(), "대사 수정 실패");
    }
    EXPECT_EQ(ReadWholeFile("Docs/Story/Scipt/Script.xlsx"), rewritten);

    store->CsvToXlsx();
    EXPECT_EQ(Python(lastRow), "['Sheet1', 'Notes'] ('V', ' ご||ご ')");
    store->XlsxToCsv();
    store->ScriptToCsv();
    EXPECT_THAT(Exported("ScriptData/Script.csv"),
                testing::StartsWith("ch1_001\trowan\t로완\tRowan\t\t\t하나||둘\tone||two\t\t一\nch2_001\t"));
    // The writers' CSV keeps the row without a key and the game's file drops it. With that row cut
    // out, the two are the same.
    EXPECT_EQ(Strings::Replace(Files::ReadText("Docs/Story/Scipt/Script.csv"), "\tstray\t\t\t\t\t\t\t\t\n", ""),
              Exported("ScriptData/Script.csv"));
}

TEST_F(StoryStore, KeepsWhatWritersHaveAddedToTheScriptSinceItWasRead) {
    Write("Scipt/Script.xlsx", "sheet['L2'] = 'a note'; sheet['B2'] = '=B6'; sheet.append(['new'])");
    store->CsvToXlsx();
    // The "||" in "one||two" is part of a single cell. A rewritten row has empty strings where it
    // has no value, which print as nothing, while the untouched 'stray' row still has None.
    EXPECT_EQ(Python("for row in openpyxl.load_workbook('Docs/Story/Scipt/Script.xlsx').worksheets[0].values:\n"
                     "    print(row[0], row[1], row[7], row[11], sep='|')"),
              R"(키값|키값|대사(영어)|None
ch1_001|=B6|one||two|a note
None|stray|None|None
ch2_001|pip|three|None
intro||four|None
ch1_002|rowan|five|None
new|||None)");

    store->ScriptToCsv();
    const std::string exported = Exported("ScriptData/Script.csv");
    // The workbook already has a row "new" from the first change, so this one makes the key stand
    // twice. Neither rewrite may then touch its file.
    const std::string unreadable = Write("Scipt/Script.xlsx", "sheet.append(['new']); sheet.append(['newer'])");
    for (const auto& rewrite : {&Production_Manager::CsvToXlsx, &Production_Manager::ScriptToCsv}) {
        ExpectError("The key new stands twice");
        EXPECT_THROW((*store.*rewrite)(), FormatError);
    }
    EXPECT_EQ(ReadWholeFile("Docs/Story/Scipt/Script.xlsx"), unreadable);
    EXPECT_EQ(Exported("ScriptData/Script.csv"), exported);
}

TEST_F(StoryStore, ExportsALineWhateverBreaksAndTabsItsCellHolds) {
    // In a workbook _x000D_ stands for a carriage return, so the cell holds a Windows line break.
    // It has to become one "||" and the tab a blank, since tabs and line ends part the cells and
    // rows of the export.
    Write("Scipt/Script.xlsx", "sheet['H2'] = 'one_x000D_\\ntwo\\tthree'");
    store->ScriptToCsv();
    EXPECT_THAT(Exported("ScriptData/Script.csv"), testing::HasSubstr("\tone||two three\t"));
    store->XlsxToCsv();
    EXPECT_THAT(Files::ReadText("Docs/Story/Scipt/Script.csv").Str(), testing::HasSubstr("\tone||two three\t"));
}

TEST_F(StoryStore, SavesNoStepsOverThoseThatAWriterHasChangedSinceTheyWereRead) {
    const std::string changed = Write("Scenario/ch1.xlsx", "sheet['G4'] = '0.7'");
    // The second round shows that reloading the list is not enough. The open scenario still has
    // the steps read before the change, so its save is refused again.
    for (int time = 0; time < 2; ++time) {
        EXPECT_THROW(store->RemoveSequence(Steps().First()), FileError);
        EXPECT_EQ(LastToast(), "시나리오 저장 실패...");
        EXPECT_EQ(ReadWholeFile("Docs/Story/Scenario/ch1.xlsx"), changed);
        store->LoadScenarioByFolder(); // the open scenario stays as it is
    }
    store->SetCurrentScenario(store->GetScenarioList()["ch1"]);
    store->RemoveSequence(Steps().First());
    store->RemoveSequence(Steps().Last());
    EXPECT_EQ(SavedSteps(), "1Delay ");
    EXPECT_EQ(Steps().First()->Value.ToString(), "0.7");

    // The sheet is named here because the saves above have put it behind 'Notes', and "sheet"
    // would now be the writers' own.
    const std::string unnumbered = Write("Scenario/ch1.xlsx", "book['Sheet1'].append([None, 'None', None, 'BGM'])");
    store->LoadScenarioByFolder();
    store->SetCurrentScenario(store->GetScenarioList()["ch1"]);
    // The appended row has a kind but no number, so it is not among the steps, and a save would
    // lose it. Even a fresh reading does not permit one.
    EXPECT_THROW(store->AddScequence(Step(1, "Move")), FileError);
    EXPECT_EQ(ReadWholeFile("Docs/Story/Scenario/ch1.xlsx"), unnumbered);
}

TEST_F(StoryStore, CutsScenariosFromTheScriptAndExportsThem) {
    store->DeleteScenario(store->GetCurrentScenario());
    store->CurScenarioToCsv();
    EXPECT_EQ(LastToast(), "선택된 시나리오가 없습니다.");
    store->ExtractScenario();
    // The part of a key before the underscore names the scenario. ch1_001 and ch1_002 make two
    // steps of ch1, ch2_001 makes one of ch2, and "intro" has no underscore and gives none.
    EXPECT_THAT(store->GetScenarioList().Keys(), ElementsAre("ch1", "ch2"));

    ExpectExport(2);
    ExpectExport(1);
    store->AllScenarioToCsv();
    EXPECT_EQ(Exported("ScenarioData/ch1.csv"),
              "1\tTextBox\t\tText\t0\tch1_001\t\trowan\tFalse\n2\tTextBox\t\tText\t0\tch1_002\t\trowan\tFalse\n");

    // Without the game's folder the export ends in a toast and no exception, after its first
    // progress line.
    fs::remove_all("Assets");
    ExpectError("path = ");
    store->AllScenarioToCsv();
    EXPECT_EQ(LastToast(), "시나리오 변환실패!");
}

TEST_F(StoryStore, PlacesEachSpeakerForTheGameAtOnce) {
    // Loading has already written a place for each speaker of the script, once each although rowan
    // speaks twice.
    EXPECT_EQ(Exported("CharacterPosition/CharacterPosition.csv"), "rowan\t0#0\t0#0\npip\t0#0\t0#0\n");
    store->SaveCharacterPosition(store->GetStory_Position("pip"),
                                 New<Story_Position>(List<String>{"pip", "12.5#-340", "1#0.00001"}));
    EXPECT_EQ(Exported("CharacterPosition/CharacterPosition.csv"), "rowan\t0#0\t0#0\npip\t12.5#-340\t1#1E-05\n");
    // The running game's manager sees the new place without a reload of its own.
    EXPECT_EQ(StoryManager::Instance()->GetStory_Position("pip")->Posistion.y, -340);

    store->LoadPosition();
    EXPECT_EQ(store->PosList().Count(), 2);

    const std::string unreadable = "pip\t1#1\t1#1\nnobody\nrowan\t2#2\t2#2\n";
    folder.Write(StoryData + std::string("CharacterPosition/CharacterPosition.csv"), unreadable);
    EXPECT_THROW(store->LoadPosition(), FormatError);
    // Saving is refused as well, because it would replace rows that could not be read.
    EXPECT_THROW(store->SaveCharacterPosition(store->GetStory_Position("pip"), New<Story_Position>()), FormatError);
    EXPECT_EQ(Exported("CharacterPosition/CharacterPosition.csv"), unreadable);
}

TEST_F(StoryEditor, PreviewsTheDemosStoryFromAnyStep) {
    const auto store = Production_Manager::Instance();
    Look("scenarios");
    Open("story_1_1");
    const auto steps = store->GetCurrentScenario()->ListSequence;
    const auto lines = steps.FindAll([](const auto& step) { return step->ProdTag == ProductionTag::Text; });
    // TalkIn(1) is the English text, which matches the language that the fixture sets.
    const auto saying = [&](int line) { return store->GetConversationText(lines[line]->ScriptKey)->TalkIn(1).Str(); };
    ASSERT_TRUE(StepUntil([&] { return IsShown("Talk") && TextOf("Talk") == saying(0); }));
    EXPECT_EQ(TextOf("FileName"), "story_1_1.xlsx");
    Click({"NextButton"});
    ASSERT_TRUE(StepUntil([&] { return TextOf("Talk") == saying(1); }));

    Click({"ToStep", "Step1"});
    EXPECT_EQ(TextOf("DropResourcesBackground/Caption"), steps[0]->ResourceKey.Str());
    store->SetSelectSequence(lines[3]);
    Click({"Controls/Skip"});
    EXPECT_EQ(TextOf("CurSequence"), fmt::format("{} / Text", lines[3]->SeqId));
    Look("step");
    Click({"StopButton"});
    EXPECT_EQ(TextOf("PlayState"), "Stop");

    Click({"PlayPauseButton"});
    EXPECT_EQ(TextOf("PlayPauseButton/Caption"), "Pause");
    // The line is typed out letter by letter. Waiting for its first five characters catches it
    // halfway, so a pause can be seen to hold it there.
    ASSERT_TRUE(StepUntil([&] { return IsShown("Talk") && TextOf("Talk") == saying(0).substr(0, 5); }));
    Click({"PlayPauseButton"});
    const std::string typed = TextOf("Talk");
    StepSeconds(1);
    EXPECT_EQ(TextOf("Talk"), typed);
    Click({"PlayPauseButton"});
    ASSERT_TRUE(StepUntil([&] { return TextOf("Talk") == saying(0); }));

    // What has gone into the workbooks, and through the preview, comes out as it was.
    const std::string original = Exported("ScenarioData/story_1_1.csv");
    const std::string script = Exported("ScriptData/Script.csv");
    // The demo already has this CSV, so the export deletes the old file first and says so.
    ExpectExport(steps.Count(), true);
    Click({"ToolsControl/CloseButton", "FilesButton", "ButtonConvertSelectedScenarioToCsv", "ButtonConvertScripToCsv"});
    EXPECT_EQ(Exported("ScenarioData/story_1_1.csv"), original);
    EXPECT_EQ(Exported("ScriptData/Script.csv"), script);
    Look("files");

    Click({"FilesControl/CloseButton", "StartButton", "ButtonPosition"});
    Choose("DropDown_Character", "keeper");
    // "far" is no number, and saving it must not change X: the file has 0 there after the later
    // save of Y as 44.
    Type("Input_PosX", "far");
    Click({"Button_Save", "Button_Init"});
    Type("Input_PosY", "44");
    Click({"Button_Save"});
    EXPECT_THAT(Exported("CharacterPosition/CharacterPosition.csv"), testing::HasSubstr("keeper\t0#44\t"));
    Look("positions");
}

TEST_F(StoryEditor, TakesNothingAlongIntoAnotherFolder) {
    Open("story_1_1");
    for (const char* place : {"Docs/Story/Scipt", "Docs/Story/Scenario"}) fs::create_directories(place);
    Python(Documents);
    Click({"ToolsControl/CloseButton", "FilesButton"});
    Type("InputClientPath", (folder.GetPath() / "Docs").string());
    // Changing the folder has to close the open scenario, whose workbook belongs to the old one.
    Click({"ButtonChangePath", "FilesControl/CloseButton", "ToolsButton"});

    const auto store = Production_Manager::Instance();
    EXPECT_FALSE(store->GetCurrentScenario());
    EXPECT_THAT(store->GetTextList().Keys(), ElementsAre("ch1_001", "ch2_001", "intro", "ch1_002"));

    Click({"Scenarios/ch1"});
    Type("InputScenarioName", "dawn");
    Click({"ScenarioPage/ModifyButton"});
    EXPECT_TRUE(Files::Exists("Docs/Story/Scenario/dawn.xlsx"));
    // The script gets a new key while the editor is running. Reload has to bring it in without
    // bringing back the scenario that has just been removed.
    Python("book = openpyxl.load_workbook('Docs/Story/Scipt/Script.xlsx')\nbook.active.append(['new'])\n"
           "book.save('Docs/Story/Scipt/Script.xlsx')");
    Click({"Scenarios/dawn", "ScenarioPage/RemoveButton", "Reload"});
    EXPECT_TRUE(store->GetScenarioList().IsEmpty());
    EXPECT_TRUE(store->GetTextList().ContainsKey("new"));
}

TEST_F(StoryEditor, AStepWithoutAPictureGetsNoneByAnotherChange) {
    Open("story_1_1");
    // The steps are asked for anew each time, since a change can put another step object into the
    // list.
    const auto steps = [] { return Production_Manager::Instance()->GetCurrentScenario()->ListSequence; };
    steps().First()->ResourceKey = "";
    // The button builds the step from the page's fields, so a drop-down could slip a picture into
    // it. Only the skip point may change.
    Click({"ToStep", "Step1", "SkipToggle", "StepPage/ModifyButton"});
    EXPECT_TRUE(steps().First()->IsSkipPoint);
    EXPECT_EQ(steps().First()->ResourceKey, "");
}

TEST_F(StoryEditor, MakesAScenarioThatTheGamePlays) {
    Type("InputScenarioName", "story_1");
    Click({"ScenarioPage/CreateButton"});
    Open("story_1");

    Click({"ToTexts", "Texts/story_1_1_02"});
    Choose("LanguageDrop", "English");
    Type("ScriptInput", "Made here.||Twice.");
    Look("texts");
    Click({"TextPage/ModifyButton", "ToStep"});

    Choose("ObjectNameDrop", "TextBox");
    Choose("DropProdKinds", "Text");
    Choose("DropScript", "story_1_1_02");
    Click({"StepPage/CreateButton"});
    Choose("ObjectNameDrop", "Background");
    Choose("DropProdKinds", "Color");
    Choose("DropResourcesBackground", "mine");
    Click({"StepPage/CreateButton"});
    // The third step is made just to be removed. Dragging Step2 to the left puts the background
    // first, so the next "Step2" is the text, which gets the skip point.
    Click({"StepPage/CreateButton", "Step3", "StepPage/RemoveButton"});
    Drag("Step2", {-170, 0});
    StepFrames(2);
    Click({"Step2", "SkipToggle", "StepPage/ModifyButton"});

    ExpectExport(2);
    Click({"ToolsControl/CloseButton", "FilesButton", "ButtonConvertSelectedScenarioToCsv", "ButtonConvertScripToCsv"});
    EXPECT_EQ(Exported("ScenarioData/story_1.csv"), "1\tBackground\tWhite\tColor\t\t\t\tmine\tFalse\n"
                                                    "2\tTextBox\t\tText\t\tstory_1_1_02\t\t\tTrue\n");
    // The editor ends before the resources are switched and the game's own session begins.
    Application::End();

    // The game, with the exported story in place of the demo's.
    const fs::path packed = Resources::GetFolder();
    const fs::path mixed = folder.GetPath() / "Assets/Resources";
    // Each entry of the packed resources is linked in unless one of that name exists. "Data"
    // exists as a real folder, so it is not linked whole and needs a round of its own, in which
    // the exported StoryData stays in place.
    for (const fs::path place : {"", "Data"})
        for (const auto& entry : fs::directory_iterator(packed / place))
            if (const fs::path link = mixed / place / entry.path().filename(); !exists(link))
                create_symlink(entry, link);
    Resources::SetFolder(mixed);
    TextManager::ChangeLanguage(TextManager::Language::EN, false);
    LogInOffline();
    ScreenStage stage;
    UIStoryViewer::PlayOver("story_1", Timing::AtOnce);
    EXPECT_TRUE(StepUntil([] { return IsShown("Talk") && TextOf("Talk") == "Made here.\nTwice."; }));
}

TEST(UIFiles_List_Item, ShowsItsFilesName) {
    const auto entry = GameObject::Create("Entry");
    const auto label = GameObject::Create("Key", entry)->AddComponent<Label>();
    // The component is handed no label. It writes into the one on the child "Key", which is there
    // before the component is added.
    entry->AddComponent<UIFiles_List_Item>()->SetInfo(2, "ch1.xlsx");
    EXPECT_EQ(label->GetText(), "ch1.xlsx");
}
