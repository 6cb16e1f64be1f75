#pragma once
// Shows one page at a time as it would look in the game, filled with the examples that its file gives.
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Picture.h"
#include "game/core/types/Language.h"
#include "tools/packer/pages/TemplateWriter.h"

class Node;
class ContentFiles;

struct PageView {
    int width = 750, height = 1334;  // pixels
    Language language = Language::Chinese;
    PageFilling filling = PageFilling::Sample;
};

class PageStage {
public:
    // Pages and examples are read from the content folders, pictures from what was packed.
    PageStage(const std::vector<std::filesystem::path>& content, const std::filesystem::path& package);
    ~PageStage();

    std::vector<std::string> GetPages() const;  // "uibag/UIBag"
    // Another one whenever the page may look different.
    std::string GetFingerprint(const std::string& page) const;
    // Null, with the reasons in the log, when the page is broken. The one before is gone.
    Node* Show(const std::string& page, const PageView& view);
    // What the player would see now; empty where nothing can be drawn.
    Picture Take();

private:
    std::unique_ptr<PageElement> Read(const std::string& page) const;
    void UseLanguage(Language language);
    std::unique_ptr<ContentFiles> files;
    std::map<int, std::vector<std::string>> texts;  // of pages outside the game, by language
};
