#pragma once
// A hero who walks a scene among roaming monsters, for looking at maps and figures. Ends with the window, or after so
// many frames.
void RunWalk(int frames);
