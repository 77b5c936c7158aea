using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>One prize as it comes out of a chest: a large picture, and below it how much, which counts up.</summary>
public sealed class PrizeView : Component
{
    private const float CountSeconds = 0.5f;

    private readonly IGenericRewardData _reward;
    private readonly LocalizedText _amount;

    public PrizeView(IGenericRewardData reward, float size)
    {
        _reward = reward;
        Group(size, size,
            Icon(RewardsHolderView.LargePictureOf(reward), size),
            _amount = Label("", Number.At(size * 0.3f), size * 1.3f).Bottom(size * -0.3f))
            .With(this);
        _amount.Whole.Active = false;
    }

    /// <summary>The amount appears and runs up to its end; one alone needs no number.</summary>
    public async Task CountUp()
    {
        if (_reward.Amount < 2)
            return;
        _amount.Whole.Active = true;
        if (!RewardsHolderView.IsTime(_reward))
            await Move.Value(0, _reward.Amount, CountSeconds, value => Show((int)value)).Ease(Ease.OutQuad).For(SceneObject);
        Show(_reward.Amount);
    }

    private void Show(int amount) => _amount.SetNonLocalizedText(RewardsHolderView.AmountOf(_reward, amount));
}
