/*
 * Draws one reward as an icon with a text for its amount, which is either a single number or a
 * range. An Initialize overload writes the text first and then calls Arrange, which comes back
 * through ArrangeFor to RewardAmount, since the layout depends on the width of the words. CountUp
 * later reveals the text and replays the stored amount.
 */
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A picture with how much there is of it.</summary>
public sealed class RewardItemView : RewardView
{
    private const float CountSeconds = 0.5f;

    private readonly Image _rewardImage;
    private readonly RewardAmount _amountText;
    private readonly IFormatter<int> _amountFormatter;
    private readonly bool _hidePrefix;
    private string _prefix;
    /// <summary>
    /// Set only by the single-amount Initialize. After a range alone it is still 0, so CountUp just
    /// reveals the range and returns.
    /// </summary>
    private int _amount;

    /// <param name="hidePrefix">The amount speaks for itself, as a time does.</param>
    public RewardItemView(string picture, IFormatter<int> amountFormatter, bool hidePrefix = false)
    {
        _amountFormatter = amountFormatter;
        _hidePrefix = hidePrefix;
        _prefix = hidePrefix ? "" : "x";
        _rewardImage = Icon(picture, Size);
        _amountText = new(_rewardImage.SceneObject);
        Group(Size, Size, _rewardImage, _amountText.SceneObject).With(this);
    }

    public void Initialize(int amount, bool showText)
    {
        _amount = amount;
        _amountText.IsShown = showText;
        Show(amount);
        Arrange();
    }

    public void Initialize(int min, int max, bool showAmounts)
    {
        _amountText.IsShown = showAmounts;
        _amountText.Write($"{_amountFormatter.Format(min)}-{_amountFormatter.Format(max)}");
        Arrange();
    }

    public void ToggleRewardImage(bool isShown) => _rewardImage.Enabled = isShown;

    /// <summary>
    /// Only stores the prefix; text already written keeps the old one until the next Show.
    /// </summary>
    public override void SetPrefix(string prefix)
    {
        if (!_hidePrefix)
            _prefix = prefix;
    }

    public override async Task CountUp()
    {
        _amountText.IsShown = true;
        // Nothing to run through for 0 or 1: the text from Initialize is simply revealed.
        if (_amount < 2)
            return;
        // Never from nothing: "x0" would say that there is none.
        await Move.Value(0.1f * _amount, _amount, CountSeconds, value => Show((int)MathF.Ceiling(value))).Ease(Ease.OutQuad).For(SceneObject);
        Show(_amount);
    }

    protected override Vector2 ArrangeFor(float height, bool isAmountBeside) => _amountText.Arrange(height, isAmountBeside);

    private void Show(int amount) => _amountText.Write(_prefix + _amountFormatter.Format(amount));
}
