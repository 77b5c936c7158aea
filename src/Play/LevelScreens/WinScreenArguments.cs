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

    /// <summary>The chests after the win. If the win has filled one, the player has already got its contents.</summary>
    public WinScreenLevelChestData? LevelChest { get; set; }

    /// <summary>Only the classic win screen has it.</summary>
    public WinScreenLevelChestData? ContentChest { get; set; }
}

/// <summary>Shows a won level, and gives the player the chests that it has filled.</summary>
public interface IWinScreenRevampService
{
    /// <summary>Gives the player the chests that this win has filled, long before the win screen shows them.</summary>
    void TakeChests(WinScreenArguments winScreenArguments, IAsset? overrideScreen);

    /// <summary>Returns at once and never throws.</summary>
    void Show(WinScreenArguments winScreenArguments, IAsset? overrideScreen);
}
