/*
 * Lets a test read the tables from the bundle in the build folder. The constructor sets that
 * source before CacheTab reads through it; the destructor clears the records and then takes the
 * source away, so that nothing stays for the next test.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/assets/Bundle.h"
#include "engine/base/Random.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/TableResMgr.h"

// The tables that the packer has just written.
class PackedWorld : public testing::Test {
protected:
    PackedWorld() {
        Random::Seed(1);
        std::shared_ptr<Bundle> bundle = Bundle::Open(BUILD_FOLDER "/content/gameassetbundle/tableres");
        TableResMgr::Instance()->SetSource([bundle](const std::string& asset) -> std::optional<std::string> {
            // A bundle that did not open yields no text for any table.
            auto bytes = bundle ? bundle->Load<Bytes>(asset) : nullptr;
            return bytes ? std::optional(bytes->text) : std::nullopt;
        });
        AppHelper::CacheTab();
    }
    ~PackedWorld() override {
        TableResMgr::Instance()->SetSource([](const std::string&) { return std::string(); });
        AppHelper::CacheTab();  // forgets the records too
        TableResMgr::Instance()->SetSource({});
    }
};
