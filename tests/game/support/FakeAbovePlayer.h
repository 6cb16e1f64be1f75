#pragma once
// Stands above the player's rules in every test that does not start the whole game. Each test gets a new one.
#include <vector>

#include "game/player/AbovePlayer.h"
#include "game/player/items/ItemBase.h"

struct FakeAbovePlayer : AbovePlayer {
    std::vector<std::string> told;    // texts of windows and tips, oldest first
    Action sure, cancel;              // the buttons of the last window
    List<ItemBase> shown, previewed;  // in the last popup of each kind

    void Tell(const std::string& text, Action closed) override { Ask(text, closed, closed); }
    void Ask(const std::string& text, Action onSure, Action onCancel) override {
        told.push_back(text);
        sure = std::move(onSure);
        cancel = std::move(onCancel);
    }
    void ShowItems(const List<ItemBase>& items) override { shown = items; }
    void PreviewItems(const List<ItemBase>& items) override { previewed = items; }

    bool adMask = false;
    Action watch, useCard;  // the buttons of the last choice between a video and a card
    void ShowAdMask(bool on) override { adMask = on; }
    void AskVideoOrCard(Action onWatch, Action onUseCard) override {
        watch = std::move(onWatch);
        useCard = std::move(onUseCard);
    }

    std::uint32_t sceneMap = 0;
    std::uint32_t GetSceneMapId() override { return sceneMap; }
};

FakeAbovePlayer& FakePlayerPages();
