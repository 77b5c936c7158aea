/*
 * Supplies a minigame with just enough behaviour for tests to drive it from icon to claim. The
 * installer binds two kinds that differ in subtype and icon. A kind creates a Digging strategy
 * over the stages and currency it is handed, and the strategy passes itself to the popup inside
 * its view data. A press on "Dig" thus goes from the popup back to the strategy, while a claim
 * leaves as a signal, so the popup pays nothing itself.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.MiniGames;

/// <summary>The smallest possible minigame: a spade digs once, and each hole is a point.</summary>
public sealed class DiggingGame(string subType, string icon) : IMiniGameKind
{
    public string SubType => subType;
    public string PopupAddress => DiggingPopup.Address;
    public string IconAddress => icon;
    public UnclaimedRewardsEventKeys? UnclaimedRewardsEventKeys => null;

    public IMiniGameStrategy CreateStrategy(
        Container container, MiniGameLiveOpData data, MiniGameStagesController stages, IMiniGameCurrencyController currency) =>
        new Digging(stages, currency);
}

public sealed class Digging(MiniGameStagesController stages, IMiniGameCurrencyController currency) : IMiniGameStrategy
{
    public bool TryInitializeData(JToken? config, MiniGameLiveOpDataModel state) => true;
    public void Deinitialize() { }
    public MiniGameBaseViewData GetViewData() => new DiggingViewData(this);

    public void Dig()
    {
        // The point depends on the spade being taken: with 6 spades, two calls leave 4 and add 2
        // points, and a call without spades changes nothing.
        if (currency.TryUseCurrency(1))
            stages.AddPoints(1);
    }
}

public sealed record DiggingViewData(Digging Game) : MiniGameBaseViewData;

public sealed class DiggingIcon : MiniGameIconViewController
{
    public const string Address = "DiggingIcon";
    [Template(Address)] public DiggingIcon() : base("leaf", "Treasure dig", "hammer") { }
}

public sealed class DiggingPopup : PopupViewBase, IPopupDataInitializable<MiniGamePopupViewData>
{
    public const string Address = "DiggingPopup";
    private readonly SceneObject _spades;
    /// <summary>
    /// Null until Initialize runs, and also when the view data belongs to another game; "Dig" then
    /// does nothing.
    /// </summary>
    private Digging? _game;

    [Template(Address)]
    public DiggingPopup() =>
        Screen(_spades = Group(100, 100), Button("Dig", () => _game?.Dig()).At(0, 300), Button("Bye", Close).At(0, -300)).With(this);

    public void Initialize(MiniGamePopupViewData data)
    {
        _game = (data.BaseViewData as DiggingViewData)?.Game;
        SignalBus.Get<MiniGamePopupShownSignal>().Invoke(data.Id, new(Address, data.ImpressionSource));
        // Written once from the data, so it doesn't follow later digs. The popup must be opened
        // again to show the new amount.
        _spades.Add(Label($"{data.CurrencyAmount} spades", Words, 400));
        // Stages that are unfinished or already claimed get no button. Nothing here removes a
        // button after a press, so one claim can be sent twice.
        foreach (var stage in data.StagesViewData.Where(static stage => stage is { IsCompleted: true, IsClaimed: false }))
            _spades.Add(Button($"Take {stage.Index}", () =>
                Nelvora.Core.Signals.SignalBus.Get<MiniGameStageClaimClickedSignal>().Invoke(stage.EventId, new(stage.Rewards, stage.Index, default)))
                .At(0, 500));
    }
}

[RootInstaller]
public sealed class DiggingInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.BindInstance(new DiggingGame("digging", DiggingIcon.Address)).AsInterfaces();
        // No template in these tests has this icon address, which gives them a game whose icon
        // can't be shown.
        container.BindInstance(new DiggingGame("hidden", "NoSuchIcon")).AsInterfaces();
    }
}
