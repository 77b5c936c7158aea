/*
 * Fills the usual tooltip bubble with one translated text. The constructor builds the tree from
 * TooltipArt's parts and sets the show and hide scenarios; InitializeTooltip then puts in the
 * scale and words of each request.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.View;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A bubble with a line or two of text.</summary>
public sealed class GenericTextTooltip : TooltipView<GenericTextTooltipData>
{
    public const string Address = "UI/Tooltips/GenericTextTooltip";
    private const float Width = 560;

    private readonly Text _tooltipText;
    private ILocalizationService _localization = null!;

    [Template(Address)]
    public GenericTextTooltip() : base(TooltipArt.Parts(Width))
    {
        // The 80 leaves room for the body's padding of 40 on either side, so the text is 480 wide.
        // Change it together with the padding in TooltipArt.
        var words = new SceneObject("Text", new RectTransform { SizeDelta = new Vector2(Width - 80, 0) });
        _tooltipText = words.Add(new Text { Style = Pieces.Ink });
        Parts.Body.SceneObject.Add(words);
        var root = TooltipArt.Whole(Parts).With(this);
        _showScenario = [Pop(root, 0.2f)];
        _hideScenario = [Fade(root, 0, 0.15f)];
    }

    [Inject]
    public void Construct(ILocalizationService localization) => _localization = localization;

    protected override void InitializeTooltip(GenericTextTooltipData data)
    {
        if (data.ShouldOverrideTooltipScale)
            Parts.Body.LocalScale = data.NewTooltipScale;
        // DefaultTitleText serves twice: as the default of the lookup and as the fallback if that
        // returns null. TextBubbles passes its finished text this way.
        _tooltipText.Value = _localization.GetTranslationOrDefault(
            data.LocalisationTitleKey, data.DefaultTitleText, fixForRtl: true, data.DynamicParams)
            ?? data.DefaultTitleText;
    }
}
