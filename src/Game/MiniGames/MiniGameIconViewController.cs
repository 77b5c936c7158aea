using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>A small game's way into the lobby. What levels have brought arrives here.</summary>
public abstract class MiniGameIconViewController : EventIcon
{
    private readonly string _currency;
    private readonly LocalizedText accumulationText;
    private readonly ScenarioBase accumulationItemClaimScenario, _gainLeaves;
    private MiniGamesBalanceData? _balance;

    /// <param name="picture">Of the game.</param>
    /// <param name="name">The game's.</param>
    /// <param name="currency">Of what levels bring for it.</param>
    /// <param name="look">Of the tile.</param>
    protected MiniGameIconViewController(string picture, string name, string currency, Look look) : base(picture, name, look)
    {
        _currency = currency;
        accumulationText = Label("", Words.InTheOpen(), 110, align: -1);
        var gain = Group(200, 80, Icon(currency, 80).Left(0), accumulationText.Left(84)).At(0, 110).Off();
        SceneObject.Add(gain);
        accumulationItemClaimScenario = [Pop(gain)];
        _gainLeaves = [Wait(0.5f), Meanwhile(Fade(gain, 0)), Move(gain, y: -80), Call(() => gain.Active = false)];
    }

    protected internal override (string Picture, string Amount)? Standing =>
        IconData != null && _balance?.GetState(IconData.Id) is { } state ? (_currency, $"x{state.Currency}") : null;

    [Inject]
    public void ReceiveBalance(MiniGamesBalanceData? balance = null) => _balance = balance;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        Listen<MiniGameCurrencyCollectionSignal>((int amount) => PlayAccumulationAnimation(amount).Forget(), data.Id);
        SignalBus.Get<MiniGameBadgeShownSignal>().Invoke(data.Id);
    }

    private async Task PlayAccumulationAnimation(int amount)
    {
        accumulationText.SetNonLocalizedText($"+{amount}");
        // The lobby waits for it, and nobody would know for what if it stands behind "More".
        if (SceneObject.ActiveInHierarchy)
        {
            await accumulationItemClaimScenario.ExecuteCommandsSafe();
            _gainLeaves.ExecuteSafe();
        }
        SignalBus.Get<MiniGameCurrencyCollectedSignal>().Invoke(IconData!.Id, amount);
    }
}
