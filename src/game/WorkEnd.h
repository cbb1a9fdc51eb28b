// The end of work on a part: its time has run out, or the player has paid to have it done at once.
#pragma once

class GameManager;
struct Parts;

enum class WorkEnd { ConstructedNow, UpgradedNow, Completed };

// Shows the part at its next level, and celebrates it.
void ShowNextLevel(GameManager& game, int id_parts, WorkEnd end);
// A refusal has taken the level back, in the part's record.
void ShowLostLevel(GameManager& game, const Parts& record);
// To missions and achievements. They can't take it back.
void ReportNewLevel(int kind, int level);
