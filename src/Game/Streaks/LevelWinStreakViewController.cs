using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Streaks;

/// <summary>Shows before a level what the streak brings into it. There is nothing to show while nobody can have one.</summary>
public sealed class LevelWinStreakViewController : Component
{
    /// <param name="isRestartScreen">The last attempt has just ended the streak.</param>
    public bool TryActivate(ILevelWinStreakService? service, bool isRestartScreen) => false;
    public void Deactivate() { }
}
