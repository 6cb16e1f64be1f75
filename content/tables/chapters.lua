-- The road: four lands, twenty-two chapters, ten lamps in each. monsters: which of a land's kinds roam there; boss: who
-- puts out the last lamp of the chapter. look: its light, weather and props, in content/prefabs/looks.
LANDS = {
  { name = { "林下", "林下", "The Holt" }, scene = 97001, stage = 1 },
  { name = { "黑潭", "黑潭", "The Tarn" }, scene = 97002, stage = 2 },
  { name = { "高沼", "高沼", "The High Moor" }, scene = 97003, stage = 3 },
  { name = { "霜冠", "霜冠", "The Frost Crown" }, scene = 97004, stage = 3 },
}

CHAPTERS = {
  { land = 1, name = { "篱外", "籬外", "Beyond the Hedge" },
    desc = { "村里的灯光照到这里为止。往前，得自己点灯。", "村裡的燈光照到這裡為止。往前，得自己點燈。",
    "The village lights reach this far. From here on, bring your own." } },
  { land = 1, look = "oldwood", name = { "老林", "老林", "The Old Wood" },
    desc = { "树比村子老，路比树还老。", "樹比村子老，路比樹還老。", "The trees are older than the village, the road older than the trees." } },
  { land = 1, look = "millbrook", name = { "磨坊溪", "磨坊溪", "Millbrook" },
    desc = { "水车还在转，磨坊主却不见了。", "水車還在轉，磨坊主卻不見了。", "The wheel still turns. The miller is gone." } },
  { land = 1, look = "kilns", name = { "炭窑坡", "炭窯坡", "Charcoal Slope" },
    desc = { "窑火灭了三天，坡上却总有烟。", "窯火滅了三天，坡上卻總有煙。",
    "The kilns have been cold for three days, and still there is smoke." } },
  { land = 1, look = "bridge", name = { "断桥", "斷橋", "The Broken Bridge" },
    desc = { "桥是从另一头断的。", "橋是從另一頭斷的。", "It was broken from the other side." } },
  { land = 2, look = "reeds", name = { "芦苇荡", "蘆葦蕩", "The Reeds" },
    desc = { "风停的时候，芦苇还在动。", "風停的時候，蘆葦還在動。", "When the wind drops, the reeds keep moving." } },
  { land = 2, look = "bellbay", name = { "沉钟湾", "沉鐘灣", "Drowned Bell Bay" },
    desc = { "渔夫说，钟声响起时不要应答。", "漁夫說，鐘聲響起時不要應答。", "Never answer the bell, the fishermen say." } },
  { land = 2, look = "ferry", name = { "雾渡", "霧渡", "The Mist Ferry" },
    desc = { "渡船每晚靠岸，船上从来没有人。", "渡船每晚靠岸，船上從來沒有人。", "The ferry lands every night. There is never anyone on board." } },
  { land = 2, look = "dyke", name = { "石堤", "石堤", "The Stone Dyke" },
    desc = { "堤坝拦住了水，没拦住水里的东西。", "堤壩攔住了水，沒攔住水裡的東西。", "It holds back the water, not what is in it." } },
  { land = 2, look = "isle", name = { "潭心岛", "潭心島", "The Isle in the Tarn" },
    desc = { "岛上有一间守夜人的小屋，门从里面闩着。", "島上有一間守夜人的小屋，門從裡面閂著。", "A hut of the night watch, barred from within." } },
  { land = 3, look = "windgap", name = { "风口", "風口", "Windgap" },
    desc = { "灯笼要用两只手护着走。", "燈籠要用兩隻手護著走。", "You carry the lantern with both hands here." } },
  { land = 3, look = "peat", name = { "泥炭田", "泥炭田", "The Peat Cuttings" },
    desc = { "挖出来的不全是泥炭。", "挖出來的不全是泥炭。", "Not all they dug up was peat." } },
  { land = 3, look = "mire", name = { "无声沼", "無聲沼", "The Silent Mire" },
    desc = { "雾把声音也吃掉了。", "霧把聲音也吃掉了。", "The fog swallows sounds as well." } },
  { land = 3, look = "stones", name = { "立石圈", "立石圈", "The Standing Stones" },
    desc = { "数两遍，数目不会一样。", "數兩遍，數目不會一樣。", "Count them twice and you get two numbers." } },
  { land = 3, look = "crows", name = { "鸦台", "鴉台", "Crow's Table" },
    desc = { "乌鸦在这里等了很久，等谁，它们不说。", "烏鴉在這裡等了很久，等誰，牠們不說。", "The crows have waited long. They do not say for whom." } },
  { land = 3, look = "boneroad", name = { "白骨道", "白骨道", "The Bone Road" },
    desc = { "路标是白的，不要细看。", "路標是白的，不要細看。", "The way is marked in white. Do not look closely." } },
  { land = 4, look = "snowline", name = { "雪线", "雪線", "The Snowline" },
    desc = { "最后一棵树上钉着守夜人的名单。", "最後一棵樹上釘著守夜人的名單。", "The roll of the watch is nailed to the last tree." } },
  { land = 4, look = "glen", name = { "回声谷", "回聲谷", "Echo Glen" },
    desc = { "回声比你先开口。", "回聲比你先開口。", "The echo speaks first." } },
  { land = 4, look = "icestair", name = { "冰阶", "冰階", "The Ice Stair" },
    desc = { "九百级台阶，每一级都有人停下过。", "九百級台階，每一級都有人停下過。", "Nine hundred steps, and someone has stopped on each." } },
  { land = 4, look = "priory", name = { "废修院", "廢修院", "The Ruined Priory" },
    desc = { "修士们曾在这里抄写星星的名字。", "修士們曾在這裡抄寫星星的名字。", "Monks once copied the names of the stars here." } },
  { land = 4, look = "longnight", name = { "长夜坡", "長夜坡", "Longnight Slope" },
    desc = { "太阳今年没有来过这里。", "太陽今年沒有來過這裡。", "The sun has not been here this year." } },
  { land = 4, look = "motherlamp", name = { "母灯", "母燈", "The Mother Lamp" },
    desc = { "所有的灯都从这一盏点起。", "所有的燈都從這一盞點起。", "Every other lamp was lit from this one." } },
}
LAMPS = 10  -- in a chapter
function MainMap(chapter, lamp) return 110000 + 1000 * chapter + lamp end

for number, chapter in ipairs(CHAPTERS) do
  chapter.number, chapter.stage, chapter.scene = number, LANDS[chapter.land].stage, LANDS[chapter.land].scene
end

-- The game finds a look at 97100 + the chapter, and before that at 97200 + the number of the map's kind.
for _, chapter in ipairs(CHAPTERS) do
  if chapter.look then GameRes { id = 97100 + chapter.number, path = "prefabs/looks", name = chapter.look } end
end
for kind, look in pairs { [2] = "tower", [3] = "tree", [4] = "fireflies", [5] = "stair", [6] = "monument", [7] = "ruins",
  [9] = "stones", [12] = "kilns" } do
  GameRes { id = 97200 + kind, path = "prefabs/looks", name = look }
end

-- From two chapters on, the dark weighs on the hero's resistances. A page says so, once.
for chapter, dusk in pairs {
  [6] = { icon = "dusk", title = { "火焰、冰霜、闪电、混沌抗性 -30%", "火焰、冰霜、閃電、混沌抗性 -30%",
    "Fire, frost, lightning and chaos resistance -30%" },
    text = { "过了断桥，灯光照不了那么远了。", "過了斷橋，燈光照不了那麼遠了。", "Beyond the broken bridge the light does not reach as far." } },
  [11] = { icon = "night", title = { "火焰、冰霜、闪电、混沌抗性 再 -35%", "火焰、冰霜、閃電、混沌抗性 再 -35%",
    "Fire, frost, lightning and chaos resistance another -35%" },
    text = { "在高沼上，连影子都有重量。", "在高沼上，連影子都有重量。", "On the high moor even shadows have weight." } },
} do
  local id = MainMap(chapter, 1)
  for index, text in ipairs { dusk.title, dusk.text } do
    PageValue { id = id + 500 * index, chinese = text[1], oldchinese = text[2], english = text[3] }
  end
  GameRes { id = id, path = "uis/mapicon", name = dusk.icon }
  Curse { id = id, title_id = id, content = id + 500, description = id + 1000 }
end
