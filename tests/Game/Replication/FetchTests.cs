/*
 * Checks what Phase2OnFetchStrategy does at login with the states of this device and those of the
 * backend, and how LevelPrizes makes up for levels won only here. Most tests set up Backend and
 * StatesVersionData and call Fetch, which logs in "anna" with a local progress of 30. The coins
 * then tell whose data won: 70 are set here by the constructor, 50 come from the backend.
 * Backend.Sent tells which states were sent back. The tests of LevelPrizes go without the backend
 * and use its Keep, KeepMore and GiveAgain directly.
 */
using Core.Data.Runtime;
using Core;
using Data.DataBaseNS;
using Modules.Reward.Scripts.Service;
using Modules.SuperBooster;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Nelvora.Game.Tests.Replication;

/// <summary>When a player logs in: which data is used, and what is sent to the backend.</summary>
public sealed class FetchTests : IDisposable
{
    private const string Synced =
        """{"storeCoin": {"version": 5, "coins": 50}, "superBooster": {"version": 5}, "userInfo": {"phase2Synced": true}}""";
    /// <summary>
    /// Differs from Synced only in having no userInfo, so nothing says that the states were ever
    /// compared.
    /// </summary>
    private const string NeverSynced = """{"storeCoin": {"version": 5, "coins": 50}, "superBooster": {"version": 5}}""";
    /// <summary>
    /// The names of the three states in the order of _services, which is also the order in which
    /// they are sent.
    /// </summary>
    private const string All = "storeCoin superBooster userInfo";

    private readonly GameHost _host = new();
    private readonly FakeLogger _logger = new();
    private readonly Backend _backend = new();
    private readonly StateFetchUtility _states;
    private readonly IStateService[] _services;

    public FetchTests()
    {
        ReflectionUtility.Register(typeof(UIContainer).Assembly, typeof(PlayerData).Assembly);
        _services = [new StoreCoinState(_logger), new SuperBoosterState(_logger), new UserInfoState(_logger)];
        _states = new StateFetchUtility(_logger, _services, _backend, new StateDataModelProvider.Factory(_logger, []), null!);
        PlayerData.Coin = 70;
    }

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Once synced, the backend's 50 coins win. An error for "other", a state the game doesn't
    /// have, is ignored, but one for superBooster stops the whole fetch before any coins change.
    /// Without a sync the further progress decides: 20 there against 30 here keeps 70 coins, 40
    /// takes the 50. Either way all states are then sent.
    /// </summary>
    [Theory]
    [InlineData(Synced, 0, "", true, "Overwritten local state with backend state successfully", 50, "")]
    [InlineData(Synced, 0, "other:500", true, "Overwritten local state with backend state successfully", 50, "")]
    [InlineData(Synced, 0, "superBooster:500", false, "states returned error status", 70, "")]
    [InlineData(NeverSynced, 20, "", true, "phase 2 sync completed", 70, All)]
    [InlineData(NeverSynced, 40, "", true, "phase 2 sync completed", 50, All)]
    public void ALoginWithSyncedStates(string states, int progressThere, string failure, bool isSuccess, string message, int coins, string sent)
    {
        (_backend.States, _backend.Failure) = (states, failure);
        var result = Fetch(new LoginProgressInfo(NewSystemProgress: progressThere));
        Assert.Equal((isSuccess, message, coins, sent), (result.Result, result.Msg, PlayerData.Coin, string.Join(' ', _backend.Sent)));
    }

    /// <summary>
    /// At equal progress the unsent coins are kept and sent; at 31 against 30 the other device is
    /// further and its 50 win. In the last case the backend's turn is 9 while this device knows 7,
    /// so somebody has played elsewhere since, and the backend wins though its progress is lower.
    /// </summary>
    [Theory]
    [InlineData(30, false, 70, "storeCoin")]
    [InlineData(31, false, 50, "")]
    [InlineData(29, true, 50, "")]
    public void UnsentProgressIsKeptUnlessAnotherDeviceIsFurther(int progressThere, bool hasItGoneOn, int coins, string sent)
    {
        (_backend.States, _backend.Turn) = (Synced, hasItGoneOn ? 9 : 7);
        StatesVersionData.Instance.model.Turn = 7;
        // Version 9 here against 5 in the backend marks the coins as changed but not yet sent.
        StatesVersionData.Instance.SetVersion("storeCoin", 9, save: true);
        Assert.True(Fetch(new LoginProgressInfo(NewSystemProgress: progressThere)).Result);
        Assert.Equal((coins, sent), (PlayerData.Coin, string.Join(' ', _backend.Sent)));
    }

    /// <summary>This also applies if the backend has nothing from her yet, or if her only start before couldn't fetch anything.</summary>
    [Theory]
    [InlineData("anna", "true", 1, "superBooster")]
    [InlineData("ben", "true", 0, "superBooster")]
    [InlineData("ben", "false", 0, "superBooster userInfo")]
    public void APlayerFindsNothingOfTheOneBeforeHer(string before, string isSynced, int boosters, string sent)
    {
        (_backend.States, _backend.Failure) =
            ($$$"""{"storeCoin": {"version": 5, "coins": 50}, "userInfo": {"phase2Synced": {{{isSynced}}}}}""", "superBooster:404");
        // Fetch logs in "anna". If the device was hers before, her booster stays; if it was ben's,
        // the booster goes. The coins are the backend's 50 in each case.
        StatesVersionData.Instance.BelongTo(before);
        SuperBoosterData.Instance.model.SuperBoosterByName = new() { ["superChameleon"] = new() };
        SuperBoosterData.SaveData();
        // The status 404 for superBooster means that the backend has nothing stored, not that it
        // failed: the fetch succeeds, unlike with 500, and sends that state. userInfo is sent too
        // where the backend didn't count as synced.
        Assert.True(Fetch(new LoginProgressInfo()).Result);
        Assert.Equal(
            (50, boosters, sent),
            (PlayerData.Coin, SuperBoosterData.Instance.model.SuperBoosterByName!.Count, string.Join(' ', _backend.Sent)));
    }

    /// <summary>
    /// She spends something on somebody else's device, where her data is compared for the first time, and then returns to her own device.
    /// </summary>
    [Fact]
    public void ChangesOnAnotherDeviceAreNotUndone()
    {
        (_backend.States, _backend.Turn) =
            ("""{"storeCoin": {"version": 5, "coins": 50}, "superBooster": {"version": 5}, "userInfo": {"version": 5}}""", 2);
        // The first login takes place on ben's device, and there the states are compared for the
        // first time.
        StatesVersionData.Instance.BelongTo("ben");
        Assert.True(Fetch(new LoginProgressInfo(NewSystemProgress: 30)).Result);

        // The same data now plays her own device: no owner on record, turn 0 and the old 70 coins.
        // Progress is 30 on both sides, so progress alone can't decide; the 50 coins must win.
        _backend.Turn = 3;
        (StatesVersionData.Instance.model.Owner, StatesVersionData.Instance.model.Turn, PlayerData.Coin) = (null, 0, 70);
        Assert.True(Fetch(new LoginProgressInfo(NewSystemProgress: 30)).Result);
        Assert.Equal(50, PlayerData.Coin);
    }

    /// <summary>A backend that has lost its data gives the same player another id.</summary>
    [Theory]
    [InlineData(false, 70)]
    [InlineData(true, 0)]
    public void OnlyWhoBeginsAnewBringsNothingOfTheGameHere(bool beginsAnew, int coins)
    {
        // The backend starts with no states here, so all of them are sent in both cases. Unless
        // the login says that the player begins anew, the 70 coins on the device are taken along
        // although they belong to another id; otherwise the coins start at 0.
        StatesVersionData.Instance.BelongTo("ben");
        Assert.True(Fetch(new LoginProgressInfo(BeginsAnew: beginsAnew)).Result);
        Assert.Equal((coins, All), (PlayerData.Coin, string.Join(' ', _backend.Sent)));
    }

    [Theory]
    [InlineData("", true, "Synced legacy states successfully")]
    [InlineData("storeCoin:409", false, "Legacy state sync failed, failed to send the data to the BE")]
    public void StatesCountAsMovedOnlyWhenAllAreStored(string refusal, bool isSuccess, string message)
    {
        // A refused state is answered with a status in Failed, while the request itself counts as
        // successful. The strategy must look at both, or a partly stored set would pass as moved.
        _backend.Refusal = refusal;
        Assert.Equal((isSuccess, message), Fetch(new LoginProgressInfo(Progress: 10)));
    }

    /// <summary>
    /// Three levels give ten of each. The other device has won two of them, and has 100 shells, and as much energy of the next event.
    /// It doesn't know pearls.
    /// </summary>
    [Fact]
    public void OnlyWhatTheOtherDeviceHasLeftIsRaisedByLevelsThatItHasNotWon()
    {
        Dictionary<string, DynamicCurrencyModel> here =
            new() { ["shells"] = new() { Ttl = 1 }, ["energy"] = new() { Ttl = 1 }, ["pearls"] = new() { Ttl = 1 } };
        var balance = new DynamicCurrencyBalanceData(new DataModelDirtyObserver(), null!, _logger, new DefaultTimeProvider())
        {
            Data = new() { DynamicCurrencies = here },
        };
        // A provider of its own for the other device, so that GiveAgain can look up what that
        // device has left, apart from the balance here.
        var (service, there) = (new DynamicCurrencyStateService(_logger), new CleanDataModelProvider());
        var prizes = new LevelPrizes([service], new(_logger, [balance]), _logger);
        // Keep records a prize under the current progress, so the property itself is the loop
        // variable: 7, 8 and 9 add 10 each, which gives 30 of every currency.
        for (PlayerData.Progress = 7; PlayerData.Progress < 10; PlayerData.Progress++)
            prizes.Keep(() => Array.ForEach([.. here.Keys], name => balance.AddCurrency(name, 10)));
        var left = JObject.Parse("""{"currencies": {"shells": {"currency": 100, "ttl": 1}, "energy": {"currency": 100, "ttl": 2}}}""");
        // The second call overwrites the balance here: shells and energy become 100, while pearls,
        // which the JSON lacks, stay at 30.
        Assert.True(service.Deserialize(left, there) && service.Deserialize(left, new StateDataModelProvider(_logger, [balance])));
        // With 9 reached there, only the prize recorded at 9 is given again. Shells rise from 100
        // to 110. Energy has ttl 2 there but 1 in the record, so it stays at 100, and pearls stay
        // at 30.
        prizes.GiveAgain(progressThere: 9, roundThere: 0, there);
        Assert.Equal([110, 100, 30], here.Values.Select(static currency => currency.amount));
    }

    [Fact]
    public void ALevelsPrizesAreSavedTogetherWithTheirRecord()
    {
        var isTogether = false;
        // The flag is read inside the callback, since it matters only while the prizes are being
        // given.
        new LevelPrizes([], new(_logger, []), _logger).KeepMore(() => isTogether = BaseData.IsSavingTogether);
        Assert.True(isTogether);
    }

    /// <summary>This happens when a feature was copied, and still uses the names of the other one.</summary>
    [Fact]
    public void ALevelIsWonThoughTwoOfItsPrizesHaveOneName()
    {
        // Passing the same service twice makes both write under the key "pack1". The clash must
        // end as one logged error and not keep the callback from running.
        var packs = new GiftedPacksState(_logger);
        var isWon = false;
        new LevelPrizes([packs, packs], new(_logger, []), _logger).Keep(() => isWon = true);
        Assert.True(isWon);
        Assert.Contains("Key: pack1", Assert.Single(_logger.Errors));
    }

    private (bool Result, string Msg) Fetch(LoginProgressInfo login)
    {
        var fetch = new Phase2OnFetchStrategy(
            _states, [], new StateReplicationMapping(_services), new UserInfo { UserId = "anna" },
            new LevelPrizes(_services, new(_logger, []), _logger))
            .Fetch(login, 30);
        // Runs the host until the task has ended, instead of blocking on it, as the fetch may need
        // the game to go on. GetResult then throws the original exception, not one wrapped in an
        // AggregateException.
        _host.RunUntil(() => fetch.IsCompleted);
        return fetch.GetAwaiter().GetResult();
    }

    private sealed class Backend : IStatesRepository
    {
        public string States { get; set; } = "{}";

        /// <summary>A namespace that the backend doesn't return and one that it doesn't accept, each with its status.</summary>
        public string Failure { get; set; } = "";
        public string Refusal { get; set; } = "";
        public List<string> Sent { get; } = [];
        public int Turn { get; set; }

        public Task<(bool IsSuccess, StatesPayload? Data)> RequestStates() => RequestStates([]);
        /// <summary>
        /// Ignores which states were asked for and returns all of them, so tests needn't match the
        /// request.
        /// </summary>
        public Task<(bool IsSuccess, StatesPayload? Data)> RequestStates(string[] states) =>
            Answer(JObject.Parse(States).ToObject<Dictionary<string, JObject>>()!, Failure);
        /// <summary>
        /// Keeps the names alone. The tests compare what was sent and in which order, not the
        /// contents.
        /// </summary>
        public void SendStates(StatesPayload payload) => Sent.AddRange(payload.States.Keys);

        public Task<(bool IsSuccess, StatesPayload? Data)> SendStatesAsync(StatesPayload payload)
        {
            SendStates(payload);
            var kept = JObject.Parse(States);
            // Merging leaves states that weren't sent as they were, so a second fetch in the same
            // test reads the old and the new ones together.
            kept.Merge(JObject.FromObject(payload.States));
            States = kept.ToString();
            return Answer([], Refusal);
        }

        /// <summary>
        /// IsSuccess is true in any case; trouble shows only in Failed. "superBooster:500" becomes
        /// one entry with that name and status, while a text without a colon gives an empty list.
        /// </summary>
        private Task<(bool, StatesPayload?)> Answer(Dictionary<string, JObject> states, string failure) =>
            Task.FromResult<(bool, StatesPayload?)>((true, new StatesPayload
            {
                States = states,
                Turn = Turn,
                Failed = failure.Split(':') is [var name, var status]
                    ? [new StateFailResponse(name, new StateFailError(int.Parse(status), null))]
                    : [],
            }));
    }
}
