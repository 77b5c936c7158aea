using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby.Currencies;

/// <summary>The coins beside something that can be had for them.</summary>
public sealed class CoinVisualizerInLevel(LocalizedText coinAmountText) : Component, IEachFrame
{
    private readonly CoinAmount _amount = new(coinAmountText);

    public void EachFrame() => _amount.Update();
}
