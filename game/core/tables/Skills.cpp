/*
 * Builds skill records from table rows and works out the values that depend on who casts. The
 * ResSkillData constructor reads the row and lets Combine make at most one event, of the fly,
 * travel or hit kind. Before a cast's values are read, Setdata must run: it passes the caster to
 * the events, which write their results into fields with a leading underscore. These fields belong
 * to the shared record, so they hold for the caster of the last call.
 */
#include "game/core/tables/Skills.h"

#include "game/core/rules/CUtils.h"
#include "game/core/tables/Cells.h"
#include "schema/tables/skills.pb.h"

namespace {
ResData ResOf(const Res_Table::Res& res) { return {res.fx(), res.clip(), res.follow(), res.scale()}; }

// An entry with neither an effect nor a clip is dropped, even if it sets follow or scale.
List<ResData> ResListOf(const google::protobuf::RepeatedPtrField<Res_Table::Res>& rows) {
    List<ResData> list;
    for (const Res_Table::Res& row : rows)
        if (row.fx() || row.clip()) list.push_back(ResOf(row));
    return list;
}

// An event without an entry of some kind has one with nothing in it: no effect, no delay.
template <class Part>
const Part& FirstOf(const google::protobuf::RepeatedPtrField<Part>& parts) {
    // default_instance lives as long as the program, so the returned reference stays valid without
    // an entry.
    return parts.empty() ? Part::default_instance() : parts[0];
}

// A positive interval overrides the fire_count column. With duration 2, fire_time 0.5 and interval
// 0.5 there are 3 gaps and so 4 shots. Otherwise the column counts, with 0 read as 1.
int FireCount(const Res_Table::ResSkillInfo& row) {
    if (row.fire_interval() > 0)
        return int(std::nearbyint((row.duration() - row.fire_time()) / row.fire_interval())) + 1;
    return row.fire_count() ? row.fire_count() : 1;
}
}  // namespace

void RangeData::Setdata(const SkillCaster& skill, const ResSkillData& record) {
    _y = skill.Getvalue(1, SGAttrEnum::E_range);
    // A sector's angle is kept as it is; for other shapes the same field grows with the range
    // attribute.
    _angle = rangenum == SkillRangeEnum::E_Sector ? data.angle : skill.Getvalue(data.angle, SGAttrEnum::E_range);
    // A range of 0 means the event has none of its own and takes the skill's distance.
    if (data.range != 0)
        _range = skill.Getvalue(data.range, SGAttrEnum::E_range);
    else
        _range =
            record.data.range2dist ? skill.GetSkillDist() : skill.Getvalue(record.data.distance, SGAttrEnum::E_range);
}

EvtBaseData::EvtBaseData(const ResSkillData& record, const Res_Table::EvtBase& event, const Res_Table::Res& res,
                         const Res_Table::Range& range, Cells& cells)
    : trigger(SkillTriggerEnum(event.trigger())),
      posEnum(SkillPosEnum(event.posenum())),
      dirEnum(SkillPosEnum(event.direnum())),
      targetEnum(TargetEnum(event.targetenum())),
      tag(event.tag()),
      evtBase{event.delay(), event.tigger_fly_duration(), event.mask_trigger()},
      rangeData{.data = {range.range(), range.angle(), range.target_num()},
                .rangenum = SkillRangeEnum(range.rangenum())},
      resData(ResOf(res)) {
    // taglist joins the tags of the skill and of the event, so later tests need not ask which of
    // them set a tag.
    CUtils::Tag2list(taglist, record.tag);
    CUtils::Tag2list(taglist, tag);
    cells.Each("evt.trigger_buffN", event.trigger_buffn(), '#', ';', [&](const Cells::Item& item) {
        if (std::uint32_t buff = item.Id(0)) trigger_buffN.emplace(buff, item.Whole(1, 1));
    });
}

void EvtBaseData::Setdata(const SkillCaster& skill, const ResSkillData& record) { rangeData.Setdata(skill, record); }

EvtHitData::EvtHitData(const ResSkillData& record, const Res_Table::EvtHit& hit, const Res_Table::EvtBase& event,
                       const Res_Table::Res& res, const Res_Table::Range& range, Cells& cells)
    : EvtBaseData(record, event, res, range, cells),
      loop_num(hit.loop_num()),
      rate(hit.rate() ? float(hit.rate()) * 0.01f : 1.0f),
      data{hit.duration(), hit.delay(), hit.loop_interval()} {
    // Overrides the loop_num column. With duration 3, delay 1 and interval 0.5 the result is 4; a
    // fraction is cut off, so 3.75 gives 3. Above, a rate of 150 becomes 1.5 and 0 becomes 1.
    if (data.loop_interval > 0 && data.duration > 0) loop_num = int((data.duration - data.delay) / data.loop_interval);
}

EvtFlyData::EvtFlyData(const ResSkillData& record, const Res_Table::EvtFly& fly, const Res_Table::EvtBase& event,
                       const Res_Table::Res& res, const Res_Table::Range& range, Cells& cells)
    : EvtBaseData(record, event, res, range, cells),
      fly_enum(fly.fly_enum() ? SkillFlyEnum(fly.fly_enum()) : SkillFlyEnum::E_FlyLine),
      fly_max(fly.fly_dist()),
      data{fly.fly_num(), fly.fly_step(), fly.fly_hurtnum(), fly.fly_speed(), fly.fly_time(), fly.fly_dist()} {
    std::tie(fly_dirCorrect_min, fly_dirCorrect_max) = cells.Range("fly.fly_dirCorrect", fly.fly_dircorrect());
    std::tie(fly_y_min, fly_y_max) = cells.Range("fly.fly_y", fly.fly_y());
    // Without a distance in the row, time 2 and speed 8 give 16. If either is missing too, fly_max
    // stays 0 and Setdata falls back on the range.
    if (fly_max == 0 && data.fly_time > 0 && data.fly_speed > 0) fly_max = data.fly_time * data.fly_speed;
    _fly_max = fly_max;
}

SGAttrEnum EvtFlyData::ShotsAttribute() const {
    return taglist.Contains(int(SGTagEnum::E_TagCastSplit)) ? SGAttrEnum::E_castSplitNum : SGAttrEnum::E_castNum;
}

void EvtFlyData::Setdata(const SkillCaster& skill, const ResSkillData& record) {
    // Has to come first, since it sets rangeData._range, which the last line may read.
    EvtBaseData::Setdata(skill, record);
    _fly_num = int(skill.Getvalue(float(data.fly_num), ShotsAttribute()));
    _fly_speed = skill.Getvalue(data.fly_speed, SGAttrEnum::E_castFlySpeed);
    _fly_time = skill.Getvalue(data.fly_time, SGAttrEnum::E_castFlyTime);
    // A value of 0 stays 0 whatever the caster's attribute is.
    _fly_hurt_num = data.fly_hurtNum > 0 ? int(skill.Getvalue(float(data.fly_hurtNum), SGAttrEnum::E_castNumThr)) : 0;
    _fly_max = fly_max == 0 ? rangeData._range : fly_max;
}

EvtTravelData::EvtTravelData(const ResSkillData& record, const Res_Table::EvtTravel& travel,
                             const Res_Table::EvtBase& event, const Res_Table::Res& res, const Res_Table::Range& range,
                             Cells& cells)
    : EvtBaseData(record, event, res, range, cells),
      data{travel.dist(), travel.disth(), travel.speed(), travel.duration()} {}

void EvtTravelData::Setdata(const SkillCaster& skill, const ResSkillData& record) {
    EvtBaseData::Setdata(skill, record);
    // A higher attack speed shortens the travel: duration 1 at speed 2 gives 0.5.
    _duration = data.duration / skill.GetAtkSpeed();
}

ResSkillData::ResSkillData(const Res_Table::ResSkillInfo& row, Cells& cells)
    : id(row.t_id()),
      tag(row.tag()),
      desc(TextsOf(row.desc())),
      name(TextsOf(row.name())),
      animation(row.animation()),
      fire_count(FireCount(row)),
      conjure_res(ResListOf(row.conjure_res())),
      fire_res(ResListOf(row.fire_res())),
      hit_res(ResListOf(row.hit_res())),
      data{.need_target = row.need_target(),
           .is_loop = row.is_loop(),
           .is_continue = row.is_continue(),
           .range2dist = row.range2dist(),
           .cd = row.cd(),
           .enter_cd = row.enter_cd(),
           .duration = row.duration(),
           .fire_time = row.fire_time(),
           .fire_interval = row.fire_interval(),
           .distance = row.distance()} {
    const Res_Table::Indica& indi = FirstOf(row.indi());
    indica = {indi.show(), indi.duration(), indi.islock()};
    CUtils::Tag2list(tagList, tag);
    cells.Each("buff_group", row.buff_group(), '#', ';', [&](const Cells::Item& item) {
        if (std::uint32_t buff = item.Id(0)) buff_group.emplace(buff, item.Number(1, 0));
    });
    // The events read tag from this record, which is already set here. Combine may add the event's
    // tags, so the fallback below applies only when neither skill nor event has one.
    Combine(row, cells);
    if (tagList.empty()) tagList.push_back(int(SGTagEnum::E_TagAtk));
}

// Only the first entry of each kind counts, and flying goes before travelling, travelling before
// hitting. A fly entry with fly_num 0 does not fly, so the next kinds get their turn. A hit entry
// with nothing but a rate makes no event.
void ResSkillData::Combine(const Res_Table::ResSkillInfo& row, Cells& cells) {
    bool flies = row.fly_size() && row.fly(0).fly_num() >= 1;
    bool travels = !flies && row.travel_size() && row.travel(0).duration() > 0;
    bool hits = !flies && !travels && row.hit_size() &&
                (row.hit(0).duration() != 0 || row.hit(0).loop_interval() != 0 || row.hit(0).loop_num());
    if (!flies && !travels && !hits) return;
    auto add = [&](auto& list, const auto& kind) {
        using Event = std::remove_reference_t<decltype(*list[0])>;
        auto event = Rec<Event>::Make(*this, kind, FirstOf(row.evt()), FirstOf(row.res()), FirstOf(row.range()), cells);
        // If reading the cells failed, the event is dropped before its tags or the lists are
        // touched.
        if (!cells.Good()) return;
        CUtils::Tag2list(tagList, event->tag);
        list.push_back(std::move(event));
    };
    if (flies) add(fly_list, row.fly(0));
    if (travels) add(travel_list, row.travel(0));
    if (hits) add(hit_list, row.hit(0));
}

// Results are computed from the table values, not from earlier results, so repeated calls do not
// add up.
void ResSkillData::Setdata(const SkillCaster& skill) {
    for (const Rec<EvtFlyData>& event : fly_list) event->Setdata(skill, *this);
    for (const Rec<EvtTravelData>& event : travel_list) event->Setdata(skill, *this);
    for (const Rec<EvtHitData>& event : hit_list) event->Setdata(skill, *this);
}
