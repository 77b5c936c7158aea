/*
 * Claims rewards in an endless loop, saving to a folder given by the caller, and prints the number
 * of each one when it is done. Play has no way out of its loop, so the process has to be stopped
 * from outside. A new instance over the same folder loads what was stored, and Paid then tells
 * whether the list of claims and the three kinds of payment still agree.
 */
using Core.Data.Runtime;
using Core;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Service;
using Nelvora.Core.Files;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Rewards;
using Nelvora.Game.Tests.Screens;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.Rewards;

/// <summary>Claims one reward after another. Several features offer each of them more than once.</summary>
internal sealed class ClaimingUntilKilled : IDisposable
{
    /// <summary>
    /// Paid divides the balances by these amounts, so they must match what a single reward gives.
    /// </summary>
    public const int Coins = 10, Gems = 3, Seconds = 60;

    /// <summary>
    /// The gems lie inside a chest, so a claim has to reach nested contents as well.
    /// </summary>
    private static readonly List<IGenericRewardData> Reward =
    [
        GenericRewardConfigData.CreateBasic(Coins, null), new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.LimitlessLife, Seconds),
        new GenericRewardChestData(
            "chest", "red", [new GenericRewardData(GenericRewardData.Dynamic, "gems", 0, (int)GiftType.DynamicCurrency, Gems)]),
    ];

    private readonly GameHost _host = new();
    private readonly DataModelDirtyObserver _observer = new();
    private readonly DynamicCurrencyBalanceData _balance;
    private readonly DynamicCurrencyService _currencies;

    public ClaimingUntilKilled(string folder)
    {
        // The folder is set first, so that the balance loaded below comes from it.
        _host.Part<GameFolders>().Use(folder);
        _host.On(FramePhase.AfterFrame, _observer.LateTick);
        _balance = new DynamicCurrencyBalanceData(_observer, new FileSystemUtility(new FakeLogger()), new FakeLogger(), new DefaultTimeProvider());
        _host.Finish(_balance.Load());
        _currencies = new DynamicCurrencyService(_balance, new GiftManagerWrapper(), new GivingTests.FakeSequencer(), new FakeLogger());
        _currencies.InitializeAsync();
    }

    /// <summary>How many rewards were paid, counted in four ways. All four must be equal.</summary>
    public (int Claimed, int Coins, int Gems, int Seconds) Paid =>
        (ClaimableClientRewardsData.Instance.model.ClaimedClientRewards!.Count, PlayerData.Coin / Coins, _balance.GetCurrency("gems") / Gems,
            LifeSystemData.Instance.model.lifeQueue / Seconds);

    public static void Play(string folder)
    {
        using var game = new ClaimingUntilKilled(folder);
        var ledger = ClaimableClientRewardsData.Instance;
        var flow = new GenericRewardsDataFlowHandler(
            new GiftManagerWrapper(), null!, new ClaimableClientRewardsService(ledger, null!),
            new PostClaimRewardsService(), new GivingTests.FakeSequencer(), new FakeLogger());
        // Numbering continues from the stored claims: with 7 in the list, the next id is "reward
        // 7". This works because each new id adds one entry.
        for (var reward = ledger.model.ClaimedClientRewards!.Count; ; reward++)
        {
            Claim(flow, ledger, $"reward {reward}");
            // The second claim of the same id must find it in the list and pay nothing.
            Claim(flow, ledger, $"reward {reward}");
            game._host.RunFrame(0.01f);
            // Printed after the frame, so a number on the console stands for a reward whose claim
            // and frame are both over.
            Console.WriteLine(reward);
        }
    }

    public void Dispose()
    {
        _currencies.DeinitializeAsync();
        _host.Dispose();
    }

    /// <summary>
    /// Check, payment and entry run inside one SaveTogether. If they were saved apart, a stop in
    /// between could keep the coins but lose the id, and the reward would be paid again.
    /// </summary>
    private static void Claim(GenericRewardsDataFlowHandler flow, ClaimableClientRewardsData ledger, string id) => BaseData.SaveTogether(() =>
    {
        if (ledger.IsRewardAlreadyClaimed(id))
            return;
        flow.QueueRewards(Reward, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.MiniGame, false), id);
        // The longest possible ttl, because both Paid and the numbering count the entries.
        ledger.AddClaimedReward(id, long.MaxValue);
    });
}
