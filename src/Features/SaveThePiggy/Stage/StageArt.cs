using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

/// <summary>Pictures are drawn in canvas units, and placed in a world with larger units.</summary>
internal static partial class StageArt
{
    /// <summary>The world's units in one of the canvas.</summary>
    public const float Scale = 10 / (CanvasRenderer.DesignHeight / 2);

    /// <summary>At a place in the world.</summary>
    public static SceneObject Art(params ReadOnlySpan<SceneObject> parts)
    {
        var art = Group(0, 0, parts);
        art.Transform.LocalScale = new Vector3(Scale);
        return art;
    }

    public static void Place(this Component part, Vector2 place) => part.Transform.LocalPosition = new Vector3(place, 0);

    /// <summary>A step of a script; silent where there are no sounds.</summary>
    public static BaseCommand Sound(SoundFxType effect) => Steps.Call(() => SoundManager.Instance?.PlaySoundFx(effect, 0, isLooping: false));

    /// <summary>A sound of content/sounds/effects.json that only this small game uses.</summary>
    public static BaseCommand Sound(string effect) =>
        Steps.Call(() => SoundManager.Instance?.PlaySoundFx(SoundScores.Effects[effect], 1, isLooping: false));

    /// <summary>Returns a random one, or null if there are none.</summary>
    public static ScenarioBase? PickOne(this IReadOnlyList<ScenarioBase> scenarios) =>
        scenarios.Count == 0 ? null : scenarios[Random.Shared.Next(scenarios.Count)];
}
