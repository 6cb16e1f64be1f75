#pragma once
// The attribute state of one role or skill: what attribute groups add up to, and the final values that combat reads.
// A plain value; who shares one holds it by Rec<CAttr>. A hit that brings groups of its own works on a copy.
#include <functional>
#include <optional>
#include <span>

#include "engine/base/Rec.h"
#include "game/core/rules/CAttrHelper.h"

class CAttr : private AttrSums {
public:
    static Rec<CAttr> Getnew() { return Rec<CAttr>::Make(); }
    void Getclean() { *this = CAttr(); }  // there is no pool: it is as a new one again, and goes with its last holder

    bool needReCal = true;  // the final values are older than the sums
    SGAttrInfo data;        // final values
    SGAttrInfo convert;     // damage that the last pass moved into the elements

    // The sums as they stand: after a pass, with its conversions.
    const AttrSums& Sums() const { return *this; }
    // The sums as they were before the pass, to be changed. The final values follow at the next pass.
    AttrSums& EditSums() {
        Open();
        return *this;
    }

    // Starts again from a base set, which `adjust` may change first. Percentages become 0, multipliers 1.
    void Init(const SGAttrInfo& base, const std::function<void(SGAttrInfo&)>& adjust = {});

    // `tags` are those of the role or skill: groups made for others are passed over.
    void CombineAffix(const GroupList& groups, std::span<const int> tags);  // from the last to the first
    void CombineAffix(const ResGroupData& group, std::span<const int> tags);
    void CombineAffix(const ResGroupData& group, float value, std::span<const int> tags);
    void CombineAffix(SGAttrEnum id, float value, BuffValueEnum valueType, bool isMore = false,
                      std::span<const int> impactTags = {}, std::span<const int> tags = {});
    void RemoveAffix(const ResGroupData& group, std::span<const int> tags);

    // Brings the final values up to date. The sums are worked on while they are read and come back with the next
    // group, so the pass gives the same values however often it runs.
    void CalattrFinal();
    // Ends every pass with the damage rules of a role (0) or of a skill.
    void SetDamageOf(std::uint32_t skillId);

    float GetattrFinal(SGAttrEnum id);
    // Flat x percentage x multiplier as they stand: after a pass with its conversions, which pets inherit.
    float Getvalue(SGAttrEnum id) const { return Getvalue(0, id); }
    float Getvalue(float extra, SGAttrEnum id) const;

private:
    void Open();  // takes back what the last pass did to the sums
    std::optional<AttrSums> m_beforePass;
    std::optional<std::uint32_t> m_damageOf;
};
