using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A picture with how much there is of it.</summary>
public sealed class RewardItemView : RewardView
{
    private const float CountSeconds = 0.5f;

    private readonly Image _rewardImage;
    private readonly LocalizedText _amountText;
    private readonly IFormatter<int> _amountFormatter;
    private readonly bool _hidePrefix;
    private string _prefix;
    private int _amount;

    /// <param name="hidePrefix">The amount speaks for itself, as a time does.</param>
    public RewardItemView(string picture, IFormatter<int> amountFormatter, bool hidePrefix = false)
    {
        (_amountFormatter, _hidePrefix, _prefix) = (amountFormatter, hidePrefix, hidePrefix ? "" : "x");
        Group(Size, Size, _rewardImage = Icon(picture, Size), _amountText = AmountText()).With(this);
    }

    public void Initialize(int amount, bool showText)
    {
        _amount = amount;
        _amountText.Whole.Active = showText;
        Show(amount);
    }

    public void Initialize(int min, int max, bool showAmounts)
    {
        _amountText.Whole.Active = showAmounts;
        _amountText.SetNonLocalizedText($"{_amountFormatter.Format(min)}-{_amountFormatter.Format(max)}");
    }

    public void ToggleRewardImage(bool isShown) => _rewardImage.Enabled = isShown;

    public override void SetPrefix(string prefix)
    {
        if (!_hidePrefix)
            _prefix = prefix;
    }

    public override async Task CountUp()
    {
        _amountText.Whole.Active = true;
        if (_amount < 2)
            return;
        await Move.Value(0, _amount, CountSeconds, value => Show((int)value)).Ease(Ease.OutQuad).For(SceneObject);
        Show(_amount);
    }

    private void Show(int amount) => _amountText.SetNonLocalizedText(_prefix + _amountFormatter.Format(amount));
}
