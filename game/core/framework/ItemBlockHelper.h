#pragma once
// Hands each item of a list to one callback, with its position counted from 1.
#include <functional>

#include "engine/base/Rec.h"

template <class T>
class ItemBlockHelper {
public:
    using Callback = std::function<void(const T& item, int position)>;
    void BindDataSource(List<T> items, Callback callback) {
        m_itemBlocks = std::move(items);
        updateItemCallback = std::move(callback);
        UpdateBlocks();
    }
    void UpdateBlocks() const {
        int position = 0;
        for (const T& item : m_itemBlocks)
            if (++position; updateItemCallback) updateItemCallback(item, position);
    }

private:
    List<T> m_itemBlocks;
    Callback updateItemCallback;
};
