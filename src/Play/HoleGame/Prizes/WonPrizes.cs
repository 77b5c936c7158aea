using Core.BoardNS;
using Data;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Reward.Scripts.Animations.Service;
using Modules.Reward.Scripts.Coin;
using Modules.Reward.Scripts.DavereVuvuvevidoTile;
using Nelvora.Game.Streaks;

namespace Nelvora.Game.HoleGame.Prizes;

/// <summary>Gives the golden tiles, coins and packs that the hole has swallowed, each exactly once, in all kinds of levels.</summary>
public sealed class WonPrizes(
    ILogger logger, GoldenTileQuestController collected, IHoleGameInLevelRewardsController rewards, ILobbyRewardAnimationService lobby,
    IGoldenTileService? quest = null)
{
    private int _multiplier, _packs, _reportedTiles;

    /// <summary>The prizes of the last won level.</summary>
    public int GoldenTiles { get; private set; }
    public int Coins { get; private set; }
    public int Packs => rewards.GetPackAmount();

    private bool HasNewOnes => collected.HasUntaken || rewards.GetCoinsAmount() > Coins || Packs > _packs;

    /// <param name="multiplier">Multiplies golden tiles.</param>
    public void Give(int multiplier = 1)
    {
        _multiplier = multiplier;
        GoldenTiles = 0;
        Coins = 0;
        GiveNewOnes();
    }

    /// <summary>Also gives prizes that fall into the hole after the last goal.</summary>
    /// <param name="keep">Runs the step that gives the prizes, so that the caller can save something with it.</param>
    public async Task HandleLateConsumeItems(float seconds, bool isBonusLevel = false, Action<Action>? keep = null)
    {
        for (var wait = Wait.Seconds(seconds); !wait.IsCompleted;)
        {
            await Wait.NextFrame();
            if (!HasNewOnes)
                continue;
            if (keep == null)
                GiveNewOnes();
            else
                Try(() => keep(GiveNewOnes));
        }
        if (Coins > 0)
            Try(() => Report(Coins, isBonusLevel ? InventoryUpdateReason.BonusLevel : InventoryUpdateReason.InLevelReward, $"{Coins}"));
    }

    /// <summary>
    /// Reports the golden tiles before anything is given for the win. Later ones, and those that don't count without a connection, are reported
    /// when they are given.
    /// </summary>
    public void ReportGoldenTiles()
    {
        _reportedTiles = collected.CollectedGoldenTileCount;
        ReportGoldenTiles(_reportedTiles);
    }

    /// <summary>Gives the coins now. The player sees them fly in the lobby.</summary>
    public void Pay(CoinReward coins)
    {
        coins.AddToQueue();
        lobby.LobbyRewardQueue.AddToQueueOnlyAnimation(coins);
    }

    public static void Report(int coins, InventoryUpdateReason reason, string gameState) =>
        InventoryUpdateCommand.Execute(
            InventoryUpdateRequest.Create(new GiftData(coins, 0, GiftType.Coin), Describe(reason, gameState)), productId: null);

    /// <summary>Reports cups separately, since there is no kind of gift for them.</summary>
    public static void ReportCups(int cups, string gameState) => InventoryUpdateCommand.Execute(
        InventoryUpdateRequest.Create(new GiftData(), "cup", "cup", cups, Describe(InventoryUpdateReason.PerProgress, gameState), valueInCoins: 0),
        productId: null);

    private static InventoryUpdatePayload Describe(InventoryUpdateReason reason, string gameState)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(reason, isWithCachedDefaults: reason != InventoryUpdateReason.PerProgress);
        payload.AddExtraInfo("gameState", gameState);
        return payload;
    }

    private void GiveNewOnes()
    {
        Try(GiveGoldenTiles);
        Try(AddInLevelCoins);
        Try(() => rewards.OnLevelWin(null));
        _packs = Packs;
    }

    private void GiveGoldenTiles()
    {
        if (collected.TakeCollectedGoldenTiles() is not (> 0 and var tiles))
            return;
        GoldenTiles += tiles;
        new DavereVuvuvevidoTileReward(tiles, _multiplier, quest).Apply();
        ReportGoldenTiles(tiles - _reportedTiles);
        _reportedTiles = 0;
    }

    private void ReportGoldenTiles(int tiles)
    {
        if (tiles > 0 && quest?.IsActive() == true)
            quest.SendGaeEventPointsGrantedStat(tiles);
    }

    private void AddInLevelCoins()
    {
        if (rewards.GetCoinsAmount() - Coins is not (> 0 and var more))
            return;
        Coins += more;
        Pay(new CoinReward(more));
    }

    /// <summary>If one step fails, the others must still run, and the player must not get stuck in a finished level.</summary>
    private void Try(Action step) => logger.Guard(step, "level");
}
