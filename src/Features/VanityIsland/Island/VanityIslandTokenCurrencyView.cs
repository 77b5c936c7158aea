/*
 * Follows the token number of the island's data and counts the label from the old number to the
 * new one. Initialize can be called again with other data: it moves the subscription over and sets
 * the label without animation. A signal hides and shows the whole counter.
 */
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.UIAnimationUtillies.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The number of the player's tokens, in all places where the island shows it.</summary>
public sealed class VanityIslandTokenCurrencyView : GameView
{
    private readonly LocalizedText _tokensText;
    private readonly SceneObject _more;
    private readonly UpdateTextAmountAnimation _textAmountAnimation = new();
    private VanityIslandViewData? _viewData;
    private long _currentTokensAmountDisplay;

    public VanityIslandTokenCurrencyView(Action getMore)
    {
        _tokensText = Counter("islandToken", "0", 330, getMore);
        _tokensText.Whole.With(this);
        // Searched for after the counter has been put under this view, and among inactive children
        // too.
        _more = SceneObject.GetInChildren<Button>(includeInactive: true)!.SceneObject;
        SceneObject.Add(_textAmountAnimation);
    }

    public void Initialize(VanityIslandViewData viewData)
    {
        // The signal is listened to on the first call alone; later calls just leave the old data
        // before they take the new.
        if (_viewData == null)
            Listen<VanityIslandCurrencyVisibleToggleSignal>(OnVisibleChanged);
        else
            _viewData.Tokens.ValueChanged -= OnTokensChanged;
        _viewData = viewData;
        viewData.Tokens.ValueChanged += OnTokensChanged;
        _currentTokensAmountDisplay = viewData.Tokens.Value;
        ShowMore();
        _tokensText.SetNonLocalizedText($"{viewData.Tokens.Value}");
    }

    protected override void OnDestroy()
    {
        // The data can outlive this view, so the subscription is taken back by hand.
        if (_viewData != null)
            _viewData.Tokens.ValueChanged -= OnTokensChanged;
    }

    private void OnVisibleChanged(bool isVisible)
    {
        SceneObject.Active = isVisible;
        // Worked out again because the island may have been finished while the counter was hidden;
        // the button for more is then gone when it returns.
        ShowMore();
    }

    /// <summary>On a finished island, more tokens would buy nothing.</summary>
    private void ShowMore() => _more.Active = _viewData?.IsBuilt == false;

    private void OnTokensChanged(long tokens)
    {
        _textAmountAnimation.UpdateTextAmount(_currentTokensAmountDisplay, tokens, _tokensText.SceneObject.Get<Text>()!);
        // Set to the goal at once, not when the animation ends: after 10 to 15, the next change
        // counts from 15.
        _currentTokensAmountDisplay = tokens;
    }
}
