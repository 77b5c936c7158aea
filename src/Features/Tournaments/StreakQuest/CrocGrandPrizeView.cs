using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>What all who reach the top share.</summary>
public sealed class CrocGrandPrizeView : Component
{
    private readonly LocalizedText _rewardText;

    public CrocGrandPrizeView() => Card(Gold, 460, 144, Row(18, Icon("coin", 112), _rewardText = Hugging(Label("", Ink.At(96), 0), 290)).At(0, 0)).With(this);

    public string _rewardPrefix { get; init; } = "";

    public void ShowPrize(int amount) => _rewardText.SetNonLocalizedText(_rewardPrefix + amount.ToLocalizedIntFormatNumber("N0"));
}
