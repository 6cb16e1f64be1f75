/*
 * Feeds the table manager from memory and records what it reads and logs. The constructor installs
 * a source and a log listener that both point at the fixture, Rows fills the assets they serve,
 * and the destructor detaches them and restores language and platform, because the manager, log
 * and settings outlive each test.
 */
#pragma once
// Tables written in the tests themselves, as text.
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

#include <map>

#include "engine/base/Log.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/GamePlatform.h"
#include "game/core/types/Language.h"

class Tables : public testing::Test {
protected:
    Tables() {
        TableResMgr::Instance()->SetSource([this](const std::string& asset) -> std::optional<std::string> {
            // Counted before the lookup, so failed attempts show up in reads too.
            ++reads[asset];
            auto found = assets.find(asset);
            if (found == assets.end()) return {};
            return found->second;
        });
        // Quiet mode does not stop the listener from receiving lines.
        Log::SetQuiet(true);
        listener = Log::AddListener([this](const LogLine& line) { log.push_back(line.text); });
    }
    ~Tables() override {
        Log::RemoveListener(listener);
        Log::SetQuiet(false);
        SetCurrentLanguage(Language::Chinese);
        SetCurrentPlatform(GamePlatform::Platform_China);
        TableResMgr::Instance()->SetSource({});
    }
    // Rows<Res_Table::ResItemList>("Item", "list { id: 1 }")
    template <class RowList>
    void Rows(const std::string& asset, const std::string& text) {
        // Text becomes a message and then binary, the form the manager reads. A parse failure
        // leaves only this function, and the test carries on without the asset.
        RowList rows;
        ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &rows)) << text;
        assets[asset] = rows.SerializeAsString();
    }
    // The same in the three languages of the game.
    template <class Text>
    std::string InAll(Text&& text) {
        std::string all;
        for (Language language : {Language::Chinese, Language::ComplexTaiWan, Language::English}) {
            // The language is switched before text() runs, giving results like "a|b|c". English
            // stays set until the destructor.
            SetCurrentLanguage(language);
            all += (all.empty() ? "" : "|") + std::string(text());
        }
        return all;
    }
    std::map<std::string, std::string> assets;
    std::map<std::string, int> reads;
    std::vector<std::string> log;
    int listener;
};
