using Nelvora.Engine.Storage;
using Nelvora.Game.Screens.Samples;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The shipped garden with a scripted player who merges everything, for the gallery and for finding out how long it lasts.</summary>
public sealed class SampleGarden : IMergeGameEngineCurrencyController
{
    private const string Id = "garden";

    /// <param name="state">Continues with a saved garden.</param>
    public SampleGarden(MergeChainGameStateData? state = null)
    {
        var file = Path.Combine(GameHost.Current.Part<GameFolders>().Content, "events", "mergeGarden.json");
        var config = JObject.Parse(File.ReadAllText(file))["data"]!["config"]!;
        Settings = config["generalSettings"]!.ToObject<MiniGameGeneralSettings>()!;
        Garden = new MergeGarden(this, state ?? new MergeChainGameStateData(), new EditorLogger());
        if (!Garden.Begin(Id, config["miniGameConfig"]!.ToObject<MergeChainGameConfigData>()!))
            throw new InvalidDataException($"{file} makes no garden");
        Garden.Engine.SetEngineActive(true);
    }

    public MiniGameGeneralSettings Settings { get; }
    public MergeGarden Garden { get; }
    public int CurrencyAmount { get; set; }

    private MergeGameQuery Query => Garden.Engine.Board.Query;

    /// <summary>A garden after this much energy was spent, with some left to play on. A negative number stands for a single tap.</summary>
    public static MergeGarden Grown(int energy)
    {
        var sample = new SampleGarden { CurrencyAmount = Math.Abs(energy) };
        if (energy > 0)
            sample.Play();
        else if (energy < 0)
            SignalBus.Get<MergeGameEngineSignals.Click>().Invoke(Id, new ClickData(MergeChainLiveOpConst.MainProducerPosition, ClickSource.Player));
        sample.CurrencyAmount = 46;
        return sample.Garden;
    }

    public static MiniGamePopupViewData Grow(int energy)
    {
        var garden = Grown(energy);
        return new MiniGamePopupViewData(
            Id, StageIndex: 0, garden.CurrencyController.CurrencyAmount, [],
            new MergeChainGameViewData(garden, order => garden.OrdersController.TryClaimOrder(order)),
            new BindableProperty<TimeSpan> { Value = TimeSpan.FromHours(62) }, DaysKept: 28, ShouldShowTutorial: false, IsFtueSeen: true, "sample");
    }

    public bool TryUseCurrency(int amount)
    {
        CurrencyAmount -= amount;
        return true;
    }

    /// <summary>Plays until the energy is used up, the board is full, or the last wish is fulfilled.</summary>
    /// <returns>How many cells were free when there were the fewest.</returns>
    public int Play()
    {
        var spare = int.MaxValue;
        while (!Garden.OrdersController.IsFinished)
        {
            while (Garden.FindPair() is var (item, twin))
                Drag(item.position.Position, twin.position.Position);
            spare = Math.Min(spare, Query.GetAllCellEntities(cell => Query.IsEmptyCell(cell.position.Position)).Count);
            if (CurrencyAmount == 0 || spare == 0)
                break;
            SignalBus.Get<MergeGameEngineSignals.Click>().Invoke(Id, new ClickData(MergeChainLiveOpConst.MainProducerPosition, ClickSource.Player));
        }
        return spare;
    }

    private static void Drag(BoardElementPosition from, BoardElementPosition to)
    {
        SignalBus.Get<MergeGameEngineSignals.DragStart>().Invoke(Id, new DragData(from, EndPosition: null));
        SignalBus.Get<MergeGameEngineSignals.DragEnd>().Invoke(Id, new DragData(from, to));
    }
}
