#pragma once
// A cell of a ScrollViewLooper. Views fill it in the list's onCellInit callback, or derive from it.
#include "engine/scene/Value.h"
#include "engine/ui/Pointers.h"

class ScrollViewLooper;

class ScrollViewCell : public Component, public PointerTarget {
public:
    static void Describe(Class<ScrollViewCell>& c);
    Ref<ScrollViewLooper> controller;
    Value dataObject;  // the item shown; none when the cell has nothing to show
    int dataIndex = -1;
    bool deactivateIfNull = true;

    virtual void OnPointerClick(const PointerEvent& event);
    virtual void InitCell(Ref<ScrollViewLooper> looper, Value data, int index);
    virtual void StartInit() {}
    virtual void ConfigureBlockData() {}            // draws the cell from its data
    virtual void ChooseBlockData(bool selected) {}  // draws whether it is selected
    virtual void CleanBlock() {}                    // gives back what the cell holds

    // The item as what the list was bound with.
    template <class T>
    T GetData() const {
        if constexpr (isPlain<T>)
            return *FromValue<Rec<T>>(dataObject);
        else
            return FromValue<T>(dataObject);
    }
    // An item as a cell holds it; a plain struct is copied.
    template <class T>
    static Value Wrap(const T& item) {
        if constexpr (isPlain<T>)
            return ToValue(Rec<T>::Make(item));
        else
            return ToValue(item);
    }
    const Value& GetDataObj() const { return dataObject; }
    void SetDataObj(Value data);
    int GetDataIndex() const { return dataIndex; }
    void ConfigureBlock() { ConfigureBlockData(); }
    void ChooseBlock(bool selected) { ChooseBlockData(selected); }
    void CleanData() { CleanBlock(); }

    void Created() override { StartInit(); }
    bool Takes(PointerEvent::Kind kind) const override { return kind == PointerEvent::Click; }
    void OnPointer(const PointerEvent& event) override;

private:
    template <class T>
    static constexpr bool isPlain = KindOf<T>() == ValueKind::None && !std::is_same_v<T, Value>;
};

// A cell that can be dragged and dropped on. Override the hooks at the end.
class ScrollDragCell : public ScrollViewCell {
public:
    static void Describe(Class<ScrollDragCell>& c);
    virtual void OnBeginDrag(const PointerEvent& event) { BeginDrag(event); }
    virtual void OnDrag(const PointerEvent& event) { Draging(event); }
    virtual void OnEndDrag(const PointerEvent& event) { EndDrag(event); }
    virtual void OnDrop(const PointerEvent& event) { Droped(event); }
    virtual void OnPointerEnter(const PointerEvent& event) { PointerEnter(event); }
    virtual void OnPointerExit(const PointerEvent& event) { PointerExit(event); }

    virtual void BeginDrag(const PointerEvent& event) {}
    virtual void Draging(const PointerEvent& event) {}
    virtual void EndDrag(const PointerEvent& event) {}
    virtual void PointerEnter(const PointerEvent& event) {}
    virtual void PointerExit(const PointerEvent& event) {}
    virtual void Droped(const PointerEvent& event) {}

    bool Takes(PointerEvent::Kind kind) const override;
    void OnPointer(const PointerEvent& event) override;
};
