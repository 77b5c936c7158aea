using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Levels;

/// <summary>A thing that appears on an area's island when a certain share of its levels is won.</summary>
public sealed class AreaGain : Component
{
    private const float Rounding = 0.001f, SecondsToLook = 0.15f;

    private readonly float _part;
    private readonly SceneObject? _place;
    private readonly ScenarioBase _appearScenario;
    private Task? _appearing;

    /// <param name="part">Which part of the levels must be won for it, from 0 to 1.</param>
    /// <param name="place">Waits for it, and goes when it comes.</param>
    public AreaGain(float part, SceneObject thing, SceneObject? place = null)
    {
        (_part, _place, Lights) = (part, place, thing.Get<AreaLights>());
        var all = Group(0, 0).At(0, 0).Off().With(this);
        _appearScenario = [.. place?.Get<BuildingWork>()?.Steps ?? [], Call(() => IsThere = true), .. Lights?.GoOn ?? PopUp(thing, all)];
        all.Add(thing);
    }

    public bool IsThere
    {
        get => SceneObject.Active;
        set
        {
            SceneObject.Active = value;
            _place?.Active = !value;
        }
    }

    /// <summary>Lights that complete the area.</summary>
    public AreaLights? Lights { get; }

    public bool IsWon(float part) => part >= _part - Rounding;

    /// <summary>How many of the area's levels must be won for it.</summary>
    public int LevelsOf(int all) => (int)MathF.Ceiling((_part - Rounding) * all);

    public bool ComesTo(SceneObject place) => _place == place;

    /// <summary>If the thing is being built already, this waits until it stands there.</summary>
    public async Task Appear()
    {
        try
        {
            await (_appearing ??= _appearScenario.ExecuteCommands());
        }
        finally
        {
            _appearing = null;
        }
    }

    /// <summary>Lets a thing pop up, with puffs of smoke behind it.</summary>
    private static BaseCommand[] PopUp(SceneObject thing, SceneObject all)
    {
        var (middle, puffs) = (Placing.RectOf(thing).AnchoredPosition, Puffs(Placing.RectOf(thing).SizeDelta.X));
        var air = Group(0, 0).At(middle.X, middle.Y);
        Array.ForEach(puffs, puff => air.Add(puff));
        all.Add(air);
        return [Sound(SoundFxType.GiftSound), Call(() => Array.ForEach(puffs, static puff => puff.Play())), Pop(thing, 0.5f), Wait(SecondsToLook)];
    }
}

/// <summary>What is seen at a building site before the building stands there.</summary>
public sealed class BuildingWork(BaseCommand[] steps) : Component
{
    public BaseCommand[] Steps => steps;
}
