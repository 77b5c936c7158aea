using Nelvora.Game.Rewards;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.LevelScreens;

/// <summary>What a won level has earned.</summary>
public sealed class WinScreenArguments : ScreenArguments
{
    /// <param name="cupReward">Cups of the pass.</param>
    public WinScreenArguments(CoinReward coinReward, int cupReward, int multiplier, bool isOffSeason)
    {
        this.coinReward = coinReward;
        (CupReward, Multiplier, this.isOffSeason) = (cupReward, multiplier, isOffSeason);
    }

    public int CupReward, Multiplier, CollectedGoldenTileCount, InLevelCoins, InLevelPacks;
    public bool IsBonusLevel, isOffSeason;
}

/// <summary>Ends a won level on the player's side.</summary>
public interface IWinScreenRevampService
{
    /// <summary>Returns at once and never throws.</summary>
    void Show(WinScreenArguments winScreenArguments, IAsset? overrideScreen);
}
