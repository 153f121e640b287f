#pragma once

#include "engine/ui/Control.h"
#include "engine/ui/Label.h"

/// One choice among texts. A click opens their list above everything else, and a tap outside closes it.
/// The list looks like the dropdown itself: each row has its size, its image and the caption's font and colour.
class Dropdown final : public Control {
public:
    /// Shows the chosen option.
    Ref<Label> Caption;

    /// A longer list scrolls.
    int VisibleRows = 8;

    /// For each real change through the list or `SetIndex`.
    Event<void(int)> Changed;

    /// A copy. New options start at index 0, without an event.
    List<String> GetOptions() const { return _options.Copy(); }
    void SetOptions(const List<String>& options);
    void AddOptions(const List<String>& options);

    /// Kept within the options, so a template gives those first; 0 while there are none.
    int GetIndex() const { return _index; }
    void SetIndex(int index);
    void SetIndexSilently(int index);

    /// Empty while there are no options.
    String GetChosenText() const;

    bool IsOpen() const { return bool(_overlay); }

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreate() override { ShowCaption(); }
    void OnDisable() override;

private:
    void ShowCaption();
    void Open();
    void Close();
    Ref<GameObject> AddList(int rowsShown) const;
    void AddRow(const Ref<GameObject>& content, int index);

    List<String> _options;
    int _index = 0;
    Ref<GameObject> _overlay; // a canvas of its own, which no mask or sorting order around the dropdown affects
};
