using Nelvora.Core;

namespace Nelvora.Game.Ads;

/// <summary>This version shows no advertisements: none is ever ready, and whoever asks for one goes on without.</summary>
public sealed class AdsManager
{
    public static AdsManager Instance { get; } = new();

    private AdsManager() { }

    /// <summary>Whether one was asked for.</summary>
    public bool ShowInter(bool ignoreConditions) => false;
    public void ShowBanner(GameState targetGameState) { }
    public void HideBanner(bool fromOnLoaded) { }
}
