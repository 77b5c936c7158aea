/*
 * Plays a short effect of a coin and a number that rise and fade. The constructor builds both
 * pieces and hides them. StartAnimation resets everything, then runs one sequence that shows,
 * lifts and fades them, and it can be called again at any time.
 */
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Widgets;

/// <summary>
/// Coins that rise from where they were won, and fade. Distances are those of the world, where the screen is 10 high. Only the gallery shows it.
/// </summary>
public sealed class MergeCoinParticleController : Component
{
    private readonly float riseDistance, initialDelay, riseTime, fadeOutTime;
    private readonly LocalizedText MergeCoinText = Label("", Number, 150, align: -1);
    private readonly Image CoinSprite = Icon("coin", 70);
    private Sequence? sequence;

    public MergeCoinParticleController(float riseDistance = 0.8f, float initialDelay = 0, float riseTime = 1, float fadeOutTime = 0.3f)
    {
        this.riseDistance = riseDistance;
        this.initialDelay = initialDelay;
        this.riseTime = riseTime;
        this.fadeOutTime = fadeOutTime;
        Group(0, 0, CoinSprite.At(-60, 0), MergeCoinText.At(60, 0)).With(this);
        SceneObject.Active = false;
    }

    public void StartAnimation(int coin, Vector3 position)
    {
        // A sequence still running would go on moving and fading the same object against the new
        // one.
        sequence?.Kill();
        Transform.LocalScale = Vector3.One;
        // Hidden until the delay is over, when the sequence shows it.
        SceneObject.Active = false;
        Transform.Position = position;
        SetAlpha(1);
        MergeCoinText.SetNonLocalizedText($"{coin}");
        // The fade ends together with the rise: with the default times the rise lasts from 0 to 1
        // and the fade from 0.7 to 1.
        sequence = Move.Sequence().For(SceneObject)
            .InsertCall(initialDelay, () => SceneObject.Active = true)
            .Insert(initialDelay, Transform.To(position + new Vector3(0, riseDistance, 0), riseTime))
            .Insert(initialDelay + riseTime - fadeOutTime, Move.Value(1, 0, fadeOutTime, SetAlpha));
    }

    public void TestAnimation() => StartAnimation(10, Vector3.Zero);

    private void SetAlpha(float alpha)
    {
        CoinSprite.Tint = Color.White with { A = alpha };
        MergeCoinText.SceneObject.Get<Text>()!.Tint = Color.White with { A = alpha };
    }
}
