using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Presentation.Theme;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>The lobby's icon that opens a small game. The currency earned in levels flies to it.</summary>
public abstract class MiniGameIconViewController : EventIcon
{
    /// <summary>The time until a gain is visible, in seconds.</summary>
    private const float GainSeconds = 0.35f;

    private readonly string _currency;
    private readonly IconGain _gain;
    private MiniGamesBalanceData? _balance;

    /// <param name="picture">The game's picture.</param>
    /// <param name="name">The game's name.</param>
    /// <param name="currency">The picture of the currency that levels pay for the game.</param>
    /// <param name="look">The look of the tile.</param>
    protected MiniGameIconViewController(string picture, string name, string currency, Look look) : base(picture, name, look)
    {
        _currency = currency;
        _gain = AddGain(currency);
    }

    protected internal override (string Picture, string Amount)? Standing =>
        State is { } state ? (_currency, $"x{state.Currency}") : null;

    protected internal override string Waiting => UnclaimedRewards > 0 ? "Claim" : CanPlay ? "Play" : "";

    /// <summary>True if the player needs nothing more from levels for the next move.</summary>
    protected virtual bool CanPlay => State is { Currency: > 0 };

    protected MiniGameLiveOpDataModel? State => IconData != null ? _balance?.GetState(IconData.Id) : null;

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
        _gain.Amount.SetNonLocalizedText($"+{amount}");
        // The lobby waits for the animation. Behind "More", the player wouldn't see the reason.
        if (SceneObject.ActiveInHierarchy)
        {
            _gain.Show().Forget();
            await Wait.Seconds(GainSeconds);
        }
        SignalBus.Get<MiniGameCurrencyCollectedSignal>().Invoke(IconData!.Id, amount);
    }
}
