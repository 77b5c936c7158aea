/*
 * Shows a plant at the stage its completion ratio has reached, and animates it from stage to
 * stage. GrowPlant picks the animation; PlayGrownUpAnimation crossfades two images, with
 * holderImage carrying the new picture until plantImage takes it over. Both animation and
 * Deactivate share animationSequence.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;

namespace UI.Plant;

public partial class PlantController
{
    private const float Melts = 0.6f, Complete = 0.999f;

    public void Deactivate()
    {
        animationSequence?.Kill();
        displayParticle.Active = false;
        holderImage.SceneObject.Active = false;
        plantImage.SceneObject.Active = false;
    }

    /// <summary>
    /// The comparison is strict: 0.999 itself is not complete, while 1 is.
    /// </summary>
    public static bool IsPlantCompleted(float completeRatio) => completeRatio > Complete;
    public void DisplayPlant(DateTime date, float completeRatio) =>
        DisplayPlant(PlantStages.GetPlantStageSprite(date, PlantStages.IndexAt(completeRatio)));

    /// <returns>Whether it is as large as it will get.</returns>
    public bool GrowPlant(DateTime date, float completeRatio)
    {
        var index = PlantStages.IndexAt(completeRatio);
        // A complete plant melts from the last stage but one into the last, whatever the index
        // says. One grown up for today melts from the stage before its index, and any other just
        // grows at its index.
        if (IsPlantCompleted(completeRatio))
            PlayGrownUpAnimation(
                PlantStages.GetPlantStageSprite(date, PlantStages.Count - 2), PlantStages.GetPlantStageSprite(date, PlantStages.Count - 1));
        else if (PlantStages.IsGrownUpToday(date, completeRatio))
            PlayGrownUpAnimation(PlantStages.GetPlantStageSprite(date, index - 1), PlantStages.GetPlantStageSprite(date, index));
        else
            PlayGrowAnimation(PlantStages.GetPlantStageSprite(date, index));
        return IsPlantCompleted(completeRatio);
    }

    /// <summary>One picture melts into the next.</summary>
    public void PlayGrownUpAnimation(Sprite? previous, Sprite? final)
    {
        DisplayPlant(previous);
        holderImage.Sprite = final;
        holderImage.SceneObject.Active = true;
        animationSequence = Stretch()
            .Insert(Stretches, plantImage.FadeTo(0, Melts).Ease(Ease.Linear)).Insert(Stretches, holderImage.FadeTo(1, Melts).Ease(Ease.Linear))
            .InsertCall(Settles + Melts, () =>
            {
                // By now plantImage has faded out, so its sprite can change unseen before
                // Initialize runs.
                plantImage.Sprite = final;
                Initialize();
            });
    }

    public void PlayHarvestAnimation(Sprite? previous, Sprite? final) => PlayGrownUpAnimation(previous, final);
}
