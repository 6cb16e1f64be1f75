-- Names for what events hand out, and the cells that hold it.

-- What the best lit road earns in some time: the same promise at every level.
COINS = { m10 = 450002, m30 = 450004, h1 = 450006, h2 = 450008, h4 = 450010, h8 = 450012 }
EXPERIENCE = { m10 = 450001, m30 = 450003, h1 = 450005, h2 = 450007, h4 = 450009, h8 = 450011 }
DIAMONDS, WHETSTONE, INK, WHISTLE, BERRY, COMB, DEW = 210008, 210001, 210003, 800000, 810000, 810001, 810002

-- A thing that comes in three grades, by its number: Graded(9, 2) is the Chaos stone of the second stage.
function Graded(last, stage) return 209000 + 1000 * stage + last end

-- { { item, count }, … } as the cell of a row; `needsQuality` for tables that want a third part.
function Rewards(list, needsQuality)
  local parts = {}
  for i, line in ipairs(list) do parts[i] = ("%d;%d%s"):format(line[1], line[2], needsQuality and ";0" or "") end
  return table.concat(parts, "#")
end

-- The same as parts of a row.
function RewardParts(list)
  local parts = {}
  for i, line in ipairs(list) do parts[i] = { id = line[1], count = line[2] } end
  return parts
end

-- The lamp that a player of a level stands at.
function LampOfLevel(level)
  local chapter = math.min(#CHAPTERS, (level - 1) // LAMPS + 1)
  return MainMap(chapter, math.min(LAMPS, level - (chapter - 1) * LAMPS))
end
