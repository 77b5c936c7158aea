namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>What a series of wins brings into a level.</summary>
public partial interface IHoleGameWinStreakController
{
    /// <summary>Already put on the board of this level.</summary>
    bool GetWinStreakPreboostersCreated();
}
