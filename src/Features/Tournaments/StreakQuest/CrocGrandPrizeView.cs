using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The prize that all players at the top share: a chest full of coins, with their number on the front.</summary>
public sealed class CrocGrandPrizeView : Component
{
    public const float Width = 230, Height = 207;

    private readonly LocalizedText _rewardText;

    public CrocGrandPrizeView() =>
        Group(Width, Height, Layer(Without("chestOpen", "lock"), Width, Height), _rewardText = Label("", Number.At(86), Width).At(0, -50)).With(this);

    public string _rewardPrefix { get; init; } = "";

    public void ShowPrize(int amount) => _rewardText.SetNonLocalizedText(_rewardPrefix + amount.ToLocalizedIntFormatNumber("N0"));
}
