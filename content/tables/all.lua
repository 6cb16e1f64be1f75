-- What the other files share: texts, what rows grant, and the curves of docs/world.md. Runs first.

-- A text is { simplified Chinese, traditional Chinese, English }.
-- Puts one into a row: Say(row, "name", { "磨石", "磨石", "Whetstone" }) fills name, name_ft and name_en.
function Say(row, field, text)
  row[field], row[field .. "_ft"], row[field .. "_en"] = text[1], text[2], text[3]
  return row
end

-- Numbered texts of the interface: Texts { { id, simplified Chinese, traditional Chinese, English }, … }.
-- {0}, {1} … stand for what the game fills in; where that is not plain, a comment beside the text says it.
function Texts(list)
  -- The game cuts blanks at both ends. Where one is written, something is joined to it, so it has to stay.
  local function joined(text) return (text:gsub("^ ", "\u{A0}"):gsub(" $", "\u{A0}")) end
  for _, text in ipairs(list) do
    PageValue { id = text[1], chinese = joined(text[2]), oldchinese = joined(text[3]), english = joined(text[4]) }
  end
end

-- A copy of a row with some fields changed.
function With(row, changes)
  local copy = {}
  for field, value in pairs(row) do copy[field] = value end
  for field, value in pairs(changes or {}) do copy[field] = value end
  return copy
end

-- The curves. Levels run from 1 to LAST_LEVEL, one for each lamp of the road.
LAST_LEVEL = 220
KILLS_PER_MINUTE = 25

local function whole(number) return math.floor(number + 0.5) end
Whole = whole

-- Three digits are enough for a price or a reward that people read.
function Round(number)
  local unit = 10 ^ math.max(0, math.floor(math.log(math.max(number, 1), 10)) - 2)
  return whole(whole(number / unit) * unit)
end

-- 0 up to the level `from`, 1 from the level `to` on, and a straight line between.
function Ramp(level, from, to) return math.min(1, math.max(0, (level - from) / (to - from))) end

-- Minutes of steady fighting from one level to the next.
-- They set the pace of the game: from level 90 on a day away brings about five levels, and so about five lamps.
function LevelMinutes(level)
  if level <= 40 then return 2 + (level * level - 1) / 70 end
  return math.min(25 + 2.7 * (level - 40), 150 + 0.8 * (level - 70), 225)
end

function ExpPerKill(level) return whole(40 + 5 * (level - 1) + (level - 1) ^ 2 / 8) end
function CoinsPerKill(level) return whole(10 + 2 * (level - 1) + (level - 1) ^ 2 / 40) end

-- What a level's worth of fighting earns; prices are shares of it.
-- The levels of the first hour need less experience, so that each lamp brings one.
function ExpOfLevel(level)
  local eased = math.min(1, 0.3 + math.max(0, level - 26) / 12)
  return whole(ExpPerKill(level) * KILLS_PER_MINUTE * LevelMinutes(level) * eased)
end
function CoinsOfLevel(level) return whole(CoinsPerKill(level) * KILLS_PER_MINUTE * LevelMinutes(level)) end

-- Rows of the item table: what has a name, a text and a picture in the bag.
ITEM_EQUIP, ITEM_SKILL, ITEM_GEM, ITEM_MAP, ITEM_THING, ITEM_PACKAGE, ITEM_PET, ITEM_TITLE = 2, 3, 4, 5, 6, 7, 8, 9
-- What an item looks like where it drops: by its id, else by its type, else as a pouch.
local ON_THE_GROUND = {
  [210006] = 96101, [210008] = 96104,
  [ITEM_EQUIP] = 96103, [ITEM_SKILL] = 96104, [ITEM_GEM] = 96104, [ITEM_MAP] = 96105,
}
function Goods(id, name, desc, icon, quality, fields)
  local row = With({ id = id, icon = "uis/itemicon/" .. icon, type = ITEM_THING, quality = quality, stack_num = 99999 },
    fields)
  row.model_id = row.model_id or ON_THE_GROUND[id] or ON_THE_GROUND[row.type] or 96102
  Item(Say(Say(row, "name", name), "desc", desc))
end

-- Four kinds of monsters and a boss (9) live in each land.
function MonsterOf(land, body) return 20000 + 100 * land + body end
function EliteOf(land, body) return MonsterOf(land, body) + 10 end
function ElderOf(land, body) return MonsterOf(land, body) + 20 end  -- guards a lamp that has no boss of its own
