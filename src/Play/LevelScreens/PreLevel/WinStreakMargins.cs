using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Around the streak's strip before a level: how long it still lasts, and what it is.</summary>
public sealed class WinStreakMargins
{
    private readonly SceneObject _info = IconButton("info", Explain, Blue, 76).Corner(Vector2.One, -14, -34).SceneObject;

    public WinStreakMargins(SceneObject view) => view.Add(new WinStreakTimer(230).Bottom(-14).SceneObject).Add(_info);

    /// <summary>False between two levels, where players don't read explanations.</summary>
    public bool CanExplain { set => _info.Active = value; }

    private static void Explain()
    {
        SignalBus.Get<WinStreakInfoSignal>().Invoke();
        UIContainer.Instance?.screenManager?.OpenScreen("WinStreakInfoPopUp");
    }
}
