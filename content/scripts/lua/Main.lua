-- The first script that runs. It may load others with require("Name"), which are looked for in this folder and in those
-- that luabundlelist.txt names.
--
-- A script takes over a step of a game system by defining the function of its name:
--     LuaBagSys = {}
--     function LuaBagSys.SysEnter() print("the bag opens") end
function Main()
end
