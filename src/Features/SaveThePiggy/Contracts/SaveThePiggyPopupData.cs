using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <param name="CoinsAmount">The price to continue at once.</param>
public sealed record SaveThePiggyCooldownPopupData(int CoinsAmount, Action? OnAdClicked, Action? OnSkipCoinsClicked)
{
    /// <summary>Set only if nothing else counts the time, as in the gallery.</summary>
    public BindableProperty<TimeSpan>? CooldownRemaining { get; init; }
}

/// <param name="Reason">Decides the text that comforts the player.</param>
public sealed record SaveThePiggyLoseScreenPopupData(
    CooldownSkipScenarioType SkipScenario, int CoinSkipCost, BindableProperty<TimeSpan> CooldownRemaining,
    Action OnAdSkipClicked, Action OnCoinSkipClicked, Action OnTryAgainClicked, LoseReason Reason);

public sealed record SaveThePiggyWinScreenPopupData(int Stars, GenericRewardsData? Reward);
public sealed record SaveThePiggyTutorialPopupData;
