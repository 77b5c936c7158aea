using Data.DataBaseNS;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby.Currencies;

/// <summary>The coins beside something that can be had for them.</summary>
public sealed class CoinVisualizerInLevel(LocalizedText coinAmountText) : Component, IEachFrame
{
    private readonly CoinAmount _amount = new(coinAmountText);

    public void EachFrame() => _amount.Update();
}

/// <summary>Coins that still fly towards the counter aren't in it yet.</summary>
internal sealed class CoinAmount(LocalizedText coinAmountText)
{
    private int _lastCoinAmount = -1;

    public void Update()
    {
        var amount = PlayerData.Coin - PlayerData.Instance.model.coinQueue;
        if (amount != _lastCoinAmount)
            coinAmountText.SetNonLocalizedText((_lastCoinAmount = amount).ToLocalizedIntFormatNumber("N0"));
    }
}
