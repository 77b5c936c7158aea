/*
 * Shows one picture of a plant and can play a short growth effect on it. DisplayPlant stops a
 * running effect and restores the resting state; PlayGrowAnimation does the same and then starts a
 * sequence of sparkles and a stretch. The caller chooses the picture, so nothing here knows about
 * days or stages.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.Plant;

/// <summary>The month's plant, which grows with every day that is won. Only used if <c>new_daily_puzzle</c> is false.</summary>
public sealed partial class PlantController : Component
{
    /// <summary>
    /// The first three are start times within the sequence, and Beat is the length of a scaling.
    /// Stretching from 1.7 for 0.3 ends at 2, just when settling begins; change them together.
    /// </summary>
    private const float Particles = 1.5f, Stretches = 1.7f, Settles = 2, Beat = 0.3f;

    private readonly Image plantImage, holderImage;
    private readonly SceneObject plantImagePivot, displayParticle;
    private readonly ParticleSystem growParticle;
    private Sequence? animationSequence;

    public PlantController() : this(500) { }

    public PlantController(float size)
    {
        var burst = Group(0, 0).At(0, 0);
        Group(size, size,
            displayParticle = Twinkles(size, size).At(0, 0),
            plantImagePivot = Group(
                size, size, plantImage = Icon(PlantStages.Seed, size).At(0, 0), holderImage = Icon(PlantStages.Seed, size).At(0, 0).Off())
                .Bottom(0),
            burst).With(this);
        growParticle = burst.Add(Sparkles(size));
        // With the pivot at the foot, the stretch lifts the top of the plant while its base stays
        // in place.
        Placing.RectOf(plantImagePivot).Pivot = new Vector2(0.5f, 0);
    }

    public void Initialize()
    {
        displayParticle.Active = true;
        holderImage.SceneObject.Active = false;
        plantImage.SceneObject.Active = true;
        SetAlpha(1, 0);
    }

    public void DisplayPlant(Sprite? plant)
    {
        // Must come before the scale is restored, or the old sequence would go on scaling the new
        // plant. A sequence killed halfway can leave the height between 1 and 1.1.
        animationSequence?.Kill();
        plantImage.Sprite = plant;
        plantImagePivot.Transform.LocalScale = Vector3.One;
        Initialize();
    }

    public void PlayGrowAnimation(Sprite? plant)
    {
        // The new picture is there at once; the sequence only adds movement to it and doesn't swap
        // pictures.
        DisplayPlant(plant);
        animationSequence = Stretch();
    }

    private Sequence Stretch()
    {
        var plant = plantImagePivot.Transform;
        return Move.Sequence().For(SceneObject).InsertCall(Particles, growParticle.Play)
            .Insert(Stretches, plant.ScaleTo(new Vector3(1, 1.1f, 1), Beat)).Insert(Settles, plant.ScaleTo(1, Beat));
    }

    private void SetAlpha(float plant, float holder)
    {
        // Replaces only the alpha, so a colour given to the images is kept.
        plantImage.Tint = plantImage.Tint with { A = plant };
        holderImage.Tint = holderImage.Tint with { A = holder };
    }
}
