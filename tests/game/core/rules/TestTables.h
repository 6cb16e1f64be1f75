#pragma once
// Configuration tables written in a test as protobuf text, by the name of their asset:
//     TestTables tables({{"Gem", "list { id: 1 comp_count: 3 }"}});
// Tables that are not given are empty. They are gone again with the object.
#include <google/protobuf/descriptor.h>
#include <google/protobuf/text_format.h>

#include <map>
#include <stdexcept>
#include <string>

#include "engine/base/Format.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/TableResMgr.h"

class TestTables {
public:
    explicit TestTables(const std::map<std::string, std::string>& tables = {}) {
        for (const auto& [asset, rows] : tables) m_encoded[asset] = Encode(asset, rows);
        Reload();
    }
    ~TestTables() {
        m_encoded.clear();
        Reload();
    }
    void Set(const std::string& asset, const std::string& rows) {
        m_encoded[asset] = Encode(asset, rows);
        Reload();
    }

private:
    static std::string Encode(const std::string& asset, const std::string& rows) {
        using namespace google::protobuf;
        const Descriptor* type =
            DescriptorPool::generated_pool()->FindMessageTypeByName(Format("Res_Table.Res{0}List", asset));
        if (!type) throw std::runtime_error("no table " + asset);
        std::unique_ptr<Message> list(MessageFactory::generated_factory()->GetPrototype(type)->New());
        if (!TextFormat::ParseFromString(rows, list.get())) throw std::runtime_error("bad rows for " + asset);
        return list->SerializeAsString();
    }
    void Reload() {
        TableResMgr::Instance()->SetSource([encoded = m_encoded](const std::string& asset) {
            auto found = encoded.find(asset);
            return found == encoded.end() ? std::string() : found->second;
        });
        AppHelper::CacheTab();
    }
    std::map<std::string, std::string> m_encoded;
};
