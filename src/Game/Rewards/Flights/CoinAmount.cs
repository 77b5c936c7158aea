using Data.DataBaseNS;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Rewards.Flights;

/// <summary>
/// The number on the coin counter. Coins that still fly towards the counter aren't included yet, and the number counts up or down to each new amount.
/// </summary>
internal sealed class CoinAmount(LocalizedText coinAmountText)
{
    private const float Seconds = 0.35f;

    private int _goal = -1, _told = -1;
    private double _shown, _speed;

    /// <summary>Starts with the present amount, without counting up to it.</summary>
    public void Begin()
    {
        _goal = -1;
        Update();
    }

    public void Begin(int amount)
    {
        _shown = _goal = amount;
        ShowAmount();
    }

    public void Update()
    {
        var amount = PlayerData.Coin - PlayerData.Instance.model.coinQueue;
        if (_goal < 0)
            _shown = amount;
        else if (amount > _goal && CoinsOnTheirWay.Heaps > 0)
            amount = _goal;
        if (amount != _goal)
        {
            _goal = amount;
            _speed = Math.Abs(amount - _shown) / Seconds;
        }
        var step = _speed * GameHost.Current.Clock.UnscaledDelta;
        _shown = _shown < _goal ? Math.Min(_shown + step, _goal) : Math.Max(_shown - step, _goal);
        ShowAmount();
    }

    private void ShowAmount()
    {
        if ((int)_shown != _told)
            coinAmountText.SetNonLocalizedText((_told = (int)_shown).ToLocalizedIntFormatNumber("N0"));
    }
}
