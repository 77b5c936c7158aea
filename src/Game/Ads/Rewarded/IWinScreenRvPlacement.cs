using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Ads;

/// <summary>An offer of its own on the won screen, in place of the usual video.</summary>
public interface IWinScreenRvPlacement
{
    bool IsActive { get; }
    GenericRewardsData? RewardsData { get; }
    int CoinAmount { get; }

    /// <summary>The player wants the video.</summary>
    void TriggerAd();
    event Action? OnHidden;

    /// <summary>Comes just before the rewards are granted.</summary>
    event Action? AddShownSuccess;
}
