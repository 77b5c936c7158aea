/*
 * Builds the merge game's rules screen: the constructor lays a garden and four explanations over a
 * shade, and leaving the screen runs the caller's callback before the object destroys itself.
 */
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>Explains the whole small game in four pictures.</summary>
internal sealed class MergeRules : Component
{
    private readonly Action _closed;

    public MergeRules(int daysKept, Action closed)
    {
        _closed = closed;
        Group(0, 0, Shade(), HowItWorks(GardenBed(400, Reader("gardenDaisy")), Leave,
            Explanation(
                "waterDrop", "MERGE_ENERGY",
                "Levels bring water. What is left comes along to the next garden, for up to {0} days.", daysKept),
            Explanation("gardenDaisy", "MERGE_ITEM", "Merge two to make something better."),
            Explanation("wateringCanStar", "Tap \"Boost\": then each seed costs more energy, but is a better plant!"),
            Explanation("gift", "MERGE_WISHES", "Make what the animals wish for: it brings prizes!"))).Fill().With(this);
    }

    [Sample("mergeRules")]
    public static SceneObject Rules() => Screen(new MergeRules(28, static () => { }));

    /// <summary>
    /// Handed to HowItWorks as its callback. The caller hears of the end first, while this scene
    /// object still exists, and only then is the object destroyed.
    /// </summary>
    private void Leave()
    {
        _closed();
        SceneObject.Destroy();
    }
}
