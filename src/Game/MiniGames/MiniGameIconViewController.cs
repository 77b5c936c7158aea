using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>The lobby's icon that opens a small game. The currency earned in levels flies to it.</summary>
public abstract class MiniGameIconViewController : EventIcon
{
    /// <summary>The time until a gain is visible, in seconds.</summary>
    private const float GainSeconds = 0.35f;

    private readonly IconGain _gain;

    /// <param name="picture">The game's picture.</param>
    /// <param name="name">The game's name.</param>
    /// <param name="currency">The picture of the currency that levels pay for the game.</param>
    protected MiniGameIconViewController(string picture, string name, string currency) : base(picture, name) => _gain = AddGain(currency);

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        Listen<MiniGameCurrencyCollectionSignal>((int amount) => PlayAccumulationAnimation(amount).Forget(), data.Id);
        SignalBus.Get<MiniGameBadgeShownSignal>().Invoke(data.Id);
    }

    private async Task PlayAccumulationAnimation(int amount)
    {
        _gain.Amount.SetNonLocalizedText($"+{amount}");
        // The lobby waits for the animation. If the icon has no place, the player wouldn't see the reason.
        if (SceneObject.ActiveInHierarchy)
        {
            _gain.Show().Forget();
            await Wait.Seconds(GainSeconds);
        }
        SignalBus.Get<MiniGameCurrencyCollectedSignal>().Invoke(IconData!.Id, amount);
    }
}
