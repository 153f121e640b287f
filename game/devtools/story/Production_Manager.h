#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Map.h"
#include "game/screens/story/Conversation.h"

/// The scenario editor's store. It mirrors the writers' workbooks: each change is saved at once, and all are then read
/// again. From them it exports the files that the game plays.
///
/// It tells the outcome of an operation by a toast. What it cannot read or write is logged and thrown, and no file is
/// ever left half written. The bodies stand in three files: loading, editing, and the game's files.
class Production_Manager : public Object {
public:
    using changeScenario = Callback<void()>;
    using selectSequence = Callback<void(const Ref<Conversation_Sequence>&)>;
    using StoryPosChange = Callback<void(const Ref<Story_Position>&)>;

    Production_Manager();
    static Ref<Production_Manager> Instance();
    void Init();

    // The store's own maps.
    Map<String, Ref<Conversation_Scenario>> GetScenarioList() const;
    Map<String, Ref<Conversation_Text>> GetTextList() const;
    Map<String, Ref<Story_Position>> PosList() const;
    /// Logs a key that has no text.
    Ref<Conversation_Text> GetConversationText(const String& key) const;
    Ref<Story_Position> GetStory_Position(const String& key) const;

    /// A reload leaves it the record that it is.
    Ref<Conversation_Scenario> GetCurrentScenario() const;
    void SetCurrentScenario(const Ref<Conversation_Scenario>& scenario);
    void SetSelectSequence(const Ref<Conversation_Sequence>& sequence);
    /// Only a caption for the preview.
    String GetCurScenarioFileName() const;
    void SetCurScenarioFileName(const String& name);

    void SetChangeCallback(const changeScenario& callback);
    void SetSelectCallback(const selectSequence& callback);
    void SetChangeStoryPosCallback(const StoryPosChange& callback);

    // Loading

    /// The document folder, which is remembered for the next run.
    String GetClientPath() const;
    void SetClientPath(const String& path);
    void LoadDocFolderPath();
    /// Begins anew with the document folder. One without a script workbook is filled from the game's files.
    void LoadDocuments();
    /// Without those that it cannot read, which it logs.
    void LoadScenarioByFolder();
    /// Rows end in "/", "*" parts their fields and "?" is an empty one. The first row is a header.
    void LoadScenarioByStoryTool(const String& text, const String& sheetName);
    /// Without a name, the open one anew.
    void LoadScript(const String& fileName = nullptr);
    /// Makes the file first if there is none.
    void LoadPosition();

    // Editing

    /// With a step for each text. A name that is taken gets the time behind it. The caller reloads.
    void CreateScenario(const String& fileName, const List<Ref<Conversation_Text>>& texts);
    /// The caller reloads.
    bool ModifyScenarioName(const Ref<Conversation_Scenario>& scenario, const String& newName);
    void DeleteScenario(const Ref<Conversation_Scenario>& scenario);
    /// Does nothing: every change has been saved.
    void SaveScenario(const String& scenarioName);
    /// False if its workbook is gone. Throws if a writer has changed that since the scenario was read.
    bool SaveCurScenario();
    /// One scenario for each group of keys that agree up to their last "_".
    void ExtractScenario();

    // These change the current scenario, know a step by its identity, and number all steps anew.
    /// At the place that its number names.
    void AddScequence(const Ref<Conversation_Sequence>& sequence);
    void ModifySequence(const Ref<Conversation_Sequence>& oldSequence, const Ref<Conversation_Sequence>& newSequence);
    void RemoveSequence(const Ref<Conversation_Sequence>& sequence);
    /// `position` counts from 0.
    bool ChangeSequenceOrder(const Ref<Conversation_Sequence>& sequence, int position);

    /// Rewrites the row of the new text's key, if a speaker or a line differs.
    void ModifyScript(const Ref<Conversation_Text>& oldText, const Ref<Conversation_Text>& newText);
    /// Writes the texts into the script workbook as into a new one, but keeps all that writers have added there.
    void CsvToXlsx();

    // The game's files

    /// False if the file's folder is missing or takes no file.
    bool ScenarioToCsv(const Ref<Conversation_Scenario>& scenario, const String& path);
    void AllScenarioToCsv();
    void CurScenarioToCsv();
    void ScriptToCsv();
    /// Writes the rows of the script workbook as they stand, into a file beside it.
    void XlsxToCsv();

    /// With no offsets, for each speaker of the texts.
    void CreatePositionFile();
    /// The game's story takes the change at once.
    void SaveCharacterPosition(const Ref<Story_Position>& oldPosition, const Ref<Story_Position>& newPosition);

private:
    static constexpr char _scriptPath[] = "/Story/Scipt/";
    static constexpr char _scenarioPath[] = "/Story/Scenario/";

    String PathOfScenario(const String& name) const;
    String PathOfScript() const;
    void ImportStory();
    void ImportScenario(const String& file);
    /// Numbers the steps, saves, tells `outcome` with its success or failure, and reloads.
    bool CommitSteps(const String& outcome);
    /// Only what differs: a writer may have changed the rest meanwhile. False if a writer has changed the same, or the
    /// row has gone.
    bool WriteScriptRow(const Conversation_Text& oldText, const Conversation_Text& newText);
    void ExportScenarios(const List<Ref<Conversation_Scenario>>& scenarios);

    Ref<Conversation_Scenario> _curScenario;
    Map<String, Ref<Conversation_Text>> _textList;
    Map<String, Ref<Conversation_Scenario>> _scenarioList;
    Map<String, Ref<Story_Position>> _posList;
    String _curScenarioFileName = "";
    String _curScriptFileName = "Script.xlsx";
    String _docPathFile;
    String _scenarioDataFolderPath;
    String _scriptDataFolderPath;
    String _positionPath;
    String _docFolderPath;
    Event<void()> change;
    Event<void(const Ref<Conversation_Sequence>&)> select;
    Event<void(const Ref<Story_Position>&)> posChange;
};
