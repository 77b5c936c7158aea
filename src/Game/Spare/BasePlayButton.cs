using Data.DataBaseNS;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>Knows which level comes next.</summary>
public abstract class BasePlayButton : Component
{
    public static string GetLevelText() => $"Level {PlayerData.Progress + 1}";
}

/// <summary>Says it whenever it comes into view.</summary>
public sealed class CoinSystemPlayButton(Text LevelText) : BasePlayButton
{
    protected override void OnEnable() => LevelText.Value = GetLevelText();
}
