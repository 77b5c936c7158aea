using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Rewards.Collectibles;

/// <summary>Says how many come, over the place from which they set out. It has gone when a level begins.</summary>
public sealed class AmountAnimation : UntilNextLevel
{
    private const float UsualDelay = 0.1f, SecondsToGo = 0.2f, BeforeEnd = 0.35f,
        ShareOfWay = 1 / 30f, BesideWay = 170, AboveHeap = 420, MostWidth = 600;

    /// <summary>The amount moves slowly, so that it can be read.</summary>
    private static readonly CollectibleAnimationOptions Options = new() { moveDuration = 1.1f };

    private readonly LocalizedText _text = Hugging(Label("", Title, MostWidth), MostWidth);

    public AmountAnimation() => Group(0, 0, _text).With(this);

    public void SetPosition(Vector3 position) => Transform.Position = position;

    /// <returns>The seconds until it has gone.</returns>
    public float StartAnimation(Vector3 target, int i, int amount, float delay) => Start(target, $"{amount}", Options.delayPerCoin * (i + 1) + delay);
    public float StartAnimation(Vector3 target, string amount) => Start(target, amount, UsualDelay);

    private float Start(Vector3 target, string amount, float delay)
    {
        sequence?.Kill();
        _text.SetNonLocalizedText($"+{amount}");
        // In the sky above the heap, and however long it is beside the way of the coins.
        _text.At(BesideWay + _text.SceneObject.Get<Text>()!.PreferredSize!.Value.X / 2, AboveHeap);
        var text = _text.Whole.Transform;
        text.LocalScale = Vector3.Zero;
        PartMotion.Of(_text.Whole).Alpha(0, 0).Complete();
        var place = Transform.Position;
        sequence = Move.Sequence().For(SceneObject)
            .Append(text.ScaleTo(1, Options.scaleDuration).Ease(Ease.OutBack))
            .AppendCall(() => PartMotion.Of(_text.Whole).Alpha(1, Options.scaleDuration))
            .Insert(0.02f, Transform.To(place + (target - place) * ShareOfWay, Options.moveDuration));
        sequence.Insert(sequence.Duration - BeforeEnd, text.ScaleTo(0, SecondsToGo));
        return sequence.Delay(delay).Completed(() => CollectibleAnimationManager.Instance?.ReturnAmount(this)).TotalDuration;
    }
}
