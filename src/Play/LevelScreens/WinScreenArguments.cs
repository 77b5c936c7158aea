using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.NelvoPassCup;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.LevelScreens;

/// <summary>The earnings of a won level.</summary>
public sealed class WinScreenArguments : ScreenArguments
{
    public WinScreenArguments(CoinReward coinReward, NelvoPassCupReward cupReward, int multiplier, bool isOffSeason)
        : this(coinReward, cupReward, isOffSeason, multiplier, new CoinReward(0, 1)) { }

    /// <param name="remainingTilesGold">The coins for what the goals left on the board.</param>
    public WinScreenArguments(CoinReward coinReward, NelvoPassCupReward cupReward, bool isOffSeason, int multiplier, CoinReward remainingTilesGold)
    {
        this.coinReward = coinReward;
        this.remainingTilesGold = remainingTilesGold;
        CupReward = cupReward;
        Multiplier = multiplier;
        this.isOffSeason = isOffSeason;
    }

    public CoinReward coinReward, remainingTilesGold;
    public WinScreenFlowController.WinScreenAction WinScreenAction;

    public NelvoPassCupReward CupReward { get; }
    public int Multiplier, CollectedGoldenTileCount, InLevelCoins, InLevelPacks;
    public bool IsBonusLevel, isOffSeason;

    /// <summary>True if nothing at all is left on the board, not only none of the goals.</summary>
    public bool IsBoardEmpty;

    /// <summary>The level chest after the win. If the win has filled it, the player has already got its contents.</summary>
    public WinScreenLevelChestData? LevelChest { get; set; }
}

/// <summary>Ends a won level on the player's side.</summary>
public interface IWinScreenRevampService
{
    /// <summary>Gives the player a chest that this win has filled, long before the win screen shows it.</summary>
    void TakeLevelChest(WinScreenArguments winScreenArguments);

    /// <summary>Returns at once and never throws.</summary>
    void Show(WinScreenArguments winScreenArguments, IAsset? overrideScreen);
}
