#pragma once
// Heroes and their skins, the nodes of the talent tree, and titles.
#include "game/core/tables/ResGroupData.h"
#include "game/core/tables/TableIdx.h"

namespace Res_Table {
class ResHeroInfo;
class ResHeroSkinInfo;
class ResTalentInfo;
class ResTitleInfo;
}  // namespace Res_Table

struct ResHeroData {
    static constexpr TableIdx table = TableIdx::cIdxHero;
    ResHeroData(const Res_Table::ResHeroInfo& row, Cells& cells);
    void Combine(const Res_Table::ResHeroInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText name, title, desc;
    float radiu;
    List<int> foot_clips;
    GroupList buffGroup;
    List<std::uint32_t> skin_lst;  // the first is the one a new role wears
    struct Row {
        std::uint32_t model_id = 0, icon = 0, head_icon = 0;  // game resources
        std::uint32_t base_attr = 0;                          // attribute row
        std::uint32_t price = 0;                              // diamonds; 0: free
        float foot_interval = 0;                              // seconds between footsteps
    } data;
};

struct ResHeroSkinData {
    static constexpr TableIdx table = TableIdx::cIdxHeroSkin;
    ResHeroSkinData(const Res_Table::ResHeroSkinInfo& row, Cells& cells);
    void Combine(const Res_Table::ResHeroSkinInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText name, desc;
    std::string attrdesc() const { return DescribeGroups(buffGroup); }
    GroupList buffGroup;
    struct Row {
        std::uint32_t model_id = 0, icon = 0;  // game resources
        std::uint32_t price = 0;
        std::uint32_t main_skin = 0;  // 1: the hero's main skin
    } data;
};

struct ResTalentData {
    static constexpr TableIdx table = TableIdx::cIdxTalent;
    ResTalentData(const Res_Table::ResTalentInfo& row, Cells& cells);
    void Combine(const Res_Table::ResTalentInfo& row, Cells& cells);

    std::uint32_t id;
    LocalText name;
    std::string desc() const { return DescribeGroups(buffGroup); }
    List<std::uint32_t> linkDict;  // neighbours in the tree
    GroupList buffGroup;
    TalentTypeEnum talentTypeEnum;
    std::string icon_bundle, icon_name;
    struct Row {
        std::uint32_t open_level = 0;
        bool first = false;  // can be learned without a learned neighbour
    } data;

    static std::string Rebuild(const GroupList& groups) { return DescribeGroups(groups); }
    static std::string Repos(AffixPosEnum position,
                             const std::string& text);  // with the mark of the position before it
};

struct ResTitleData {
    static constexpr TableIdx table = TableIdx::cIdxTitle;
    ResTitleData(const Res_Table::ResTitleInfo& row, Cells& cells);

    std::uint32_t id;
    int exp;  // progress that earns it
    LocalText name;
    std::string icon_path, quality_path;
    TitleEnum titleEnum;
    LocalText condition_desc;
    GroupList buffGroup;   // while it is owned
    GroupList equipGroup;  // while it is worn
    std::string base_attr_desc() const;
    std::string wear_attr_desc() const;
    struct Row {
        std::uint32_t next_id = 0;       // what levelling it up leads to
        bool is_first = false;           // earned, not levelled up to
        std::uint64_t consume_coin = 0;  // price of levelling it up
        std::uint32_t nb_title = 0;      // not 0: equipGroup counts without wearing it
    } data;
};
