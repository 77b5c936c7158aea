using Core.ObjectPool;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Screens.Samples;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.PickingGame.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Features.Tests.PickingGame;

public sealed class PickingGameTests : FeatureTests, IDisposable
{
    private const string Id = "picking-1";

    /// <summary>A gem below another tile, and a boat as long as two.</summary>
    private const string Config = """
        {
          "BaseMoveCost": 2,
          "Items": [{"Id": "gem", "Width": 1, "Height": 1}, {"Id": "boat", "Width": 1, "Height": 2}],
          "Stages": [
            {"Index": 0, "boardWidth": 4, "boardHeight": 3, "itemsLocation": [{"X": 0, "Y": 0, "Id": "gem"}, {"X": 2, "Y": 1, "Id": "boat"}], "Seed": "a"},
            {"Index": 1, "boardWidth": 5, "boardHeight": 5, "itemsLocation": [{"X": 4, "Y": 4, "Id": "gem"}], "Seed": "b"}
          ]
        }
        """;

    private readonly GameHost _host = new();
    private readonly Listeners _signals = new();
    private readonly List<string> _heard = [];
    private readonly Frame _frame = new();
    private PickingGameStrategy _game;

    public PickingGameTests() : base(typeof(PickingGameStrategy).Assembly)
    {
        _game = Start();
        _signals.Listen<PickingGameTileRevealedSignal>((PickingGameTileRevealedPayload tile) => _heard.Add($"{tile.X},{tile.Y} {tile.RevealedItemId}".Trim()), Id);
        _signals.Listen<OutOfHammersCurrencyTriggerSignal>(() => _heard.Add("no hammers"));
    }

    public void Dispose()
    {
        _game.Deinitialize();
        _signals.End();
        _host.Dispose();
    }

    [Fact]
    public void ThingsAreFoundTileByTileAndTheLastOneBringsTheNextBoard()
    {
        Tap(2, 1);
        Tap(2, 1);
        Assert.Equal((8, 0), (_frame.CurrencyAmount, _frame.Points));
        // The game is left, and goes on from what was kept.
        _game.Deinitialize();
        _game = Start();
        Tap(2, 2);
        Tap(0, 0);
        Assert.Equal(["2,1", "2,2 boat_2_1", "0,0 gem_0_0"], _heard);
        Assert.Equal((4, 1, """{"BrokenTiles":[]}"""), (_frame.CurrencyAmount, _frame.StageIndex, _frame.State.MiniGameState));

        _heard.Clear();
        // A late tap on the old board is not paid for.
        Tap(3, 0, board: 0);
        Tap(0, 1);
        Tap(1, 1);
        Tap(2, 1);
        Assert.Equal(["0,1", "1,1", "no hammers"], _heard);
        Assert.Equal(2, ((PickingGameViewData)_game.GetViewData()).BrokenTiles.Count);
    }

    [Fact]
    public void ReportsKnowWhatIsLeftOfThisBoardAndOfAll()
    {
        Tap(2, 1);
        Tap(3, 0);
        var told = new Dictionary<string, object?>();
        _game.AddMiniGameAnalytics(told, "spent");
        Assert.Equal(
            "initial_tile_count 12, tiles_left 10, status 35, mission_target 2, amount 3, board_id a, amount_left 2",
            string.Join(", ", told.Select(static value => $"{value.Key} {value.Value}")));
    }

    [Theory]
    [InlineData("Items", "[]", "config_items")]
    [InlineData("Stages", "null", "config_stages")]
    [InlineData("Stages[1].itemsLocation", "null", "config_stages_stage_item_data_list_1")]
    [InlineData("Stages[1].itemsLocation[0].Id", "'ufo'", "config_stages_stage_item_data_list_1_item_id_ufo_not_found_in_config_items")]
    [InlineData("Stages[0].boardWidth", "2", "state_broken_tile_0_out_of_bounds, stage 0: 2x3")]
    public void AnEventThatCantBePlayedIsRefused(string path, string value, string error)
    {
        var config = JObject.Parse(Config);
        config.SelectToken(path)!.Replace(JToken.Parse(value));
        var state = new PickingGameStateData { BrokenTiles = [new(3, 2)] };
        Assert.Equal((false, error), PickingGameUtils.ValidateData(config.ToObject<PickingGameConfigData>(), state, 0));
    }

    private PickingGameStrategy Start()
    {
        var game = new PickingGameStrategy(Id, MiniGameConst.PickingGameSubtype, _frame, _frame, _frame, _frame, new ObjectPoolImpl(new ConsoleLogger(), []), new ConsoleLogger());
        Assert.True(game.TryInitializeData(JObject.Parse(Config), _frame.State));
        return game;
    }

    private void Tap(int x, int y, int? board = null) =>
        SignalBus.Get<PickingGameTileClickedSignal>().Invoke(Id, new PickingGameTileClickedPayload(x, y, board ?? _frame.StageIndex));

    /// <summary>What the game stands in: ten hammers, and stages that are as long as their boards.</summary>
    private sealed class Frame : IMiniGameProgressionController, IMiniGameCurrencyController, IMiniGameLiveOpAssetController, IMiniGamesBalanceData
    {
        public MiniGameLiveOpDataModel State { get; } = new() { Currency = 10 };
        public int StageIndex => State.StageIndex;
        public int Points => State.Points;
        public int UnclaimedRewards => 0;
        public int CurrencyAmount => State.Currency;

        public void UseCurrency(int amount) => State.Currency -= amount;
        public void SetMiniGameState(string eventId, string miniGameState) => State.MiniGameState = miniGameState;

        public void AddPoints(int points)
        {
            if ((State.Points += points) < 2)
                return;
            (State.StageIndex, State.Points) = (State.StageIndex + 1, 0);
            SignalBus.Get<MiniGameStageCompletedSignal>().Invoke(Id, new MiniGameStageCompletedPayload(State.StageIndex, false));
        }

        public Task<Dictionary<string, T>?> LoadAssets<T>(IEnumerable<string> keys) where T : class => Task.FromResult<Dictionary<string, T>?>(null);
        public void ReleaseItems<T>(IEnumerable<T>? assets) where T : class { }
        public Dictionary<string, IAsset>? GetTutorialAsset(IEnumerable<string> keys) => null;
        public MiniGameLiveOpDataModel GetState(string id) => State;
        public MiniGameLiveOpDataModel? CreateNewState(MiniGameLiveOpData? liveOpData) => null;
        public void SetState(string id, MiniGameLiveOpDataModel model) { }
        public void SetCurrency(string eventId, int currency) { }
        public void SetStageIndex(string eventId, int stageIndex) { }
        public void SetPoints(string eventId, int points) { }
        public void SetTtl(string eventId, long ttl) { }
    }
}
