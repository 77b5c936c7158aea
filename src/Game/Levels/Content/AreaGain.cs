using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Levels;

/// <summary>A thing that appears on an area's island when a certain share of its levels is won.</summary>
public sealed class AreaGain : Component
{
    private const float Rounding = 0.001f, RiseSeconds = 0.7f, SecondsToLook = 0.4f;

    /// <summary>The size from which a thing rises: nothing, or the wall that already stands there.</summary>
    private static readonly Vector2 Nothing = new(0.8f, 0.05f), Wall = new(0.95f, 0.38f);

    private readonly float _part;
    private readonly SceneObject? _place;
    private readonly ScenarioBase _appearScenario;
    private Task? _appearing;

    /// <param name="part">Which part of the levels must be won for it, from 0 to 1.</param>
    /// <param name="place">What is seen in the same place until the thing appears.</param>
    public AreaGain(float part, SceneObject thing, SceneObject? place = null)
    {
        _part = part;
        _place = place;
        Lights = thing.Get<AreaLights>();
        var all = Group(0, 0).At(0, 0).Off().With(this);
        _appearScenario = [.. place?.Get<BuildingWork>()?.Steps ?? [], Call(() => IsThere = true), .. Lights?.GoOn ?? Rise(thing, all)];
        if (Lights != null)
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

    /// <summary>Until the thing comes, each win adds to what is being built in its place.</summary>
    /// <param name="part">Which part of the area's levels is won.</param>
    public void GoOn(float part)
    {
        if (!IsWon(part))
            _place?.Get<BuildingWork>()?.GoOn(part / _part);
    }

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

    /// <summary>Lets a thing rise from the ground, out of puffs of dust. Then it glitters, and the island's inhabitants are glad.</summary>
    private BaseCommand[] Rise(SceneObject thing, SceneObject all)
    {
        var place = Placing.RectOf(thing);
        var (size, ground) = (place.SizeDelta, place.AnchoredPosition - new Vector2(0, place.SizeDelta.Y / 2));
        var (puffs, glitter) = (Puffs(MathF.Max(size.X, size.Y * 0.6f)), Sparkles(size.X));
        SceneObject air = Group(0, 0).At(0, size.Y / 2), rising = Group(0, 0, thing.At(0, size.Y / 2));
        Array.ForEach(puffs, puff => air.Add(puff));
        all.Add(Group(0, 0, air, rising.At(0, 0), Group(0, 0).Add(glitter).SceneObject.At(0, size.Y / 2)).At(ground.X, ground.Y));
        return
        [
            Sound(SoundFxType.GiftSound), Call(() => Array.ForEach(puffs, static puff => puff.Play())),
            Call(async () => await PartMotion.Of(rising).Scale(1, RiseSeconds).From(_place == null ? Nothing : Wall).Ease(Ease.OutBack)),
            Call(glitter.Play), Call(Rejoice), Pause(SecondsToLook),
        ];
    }

    private void Rejoice()
    {
        var area = SceneObject.GetInParents<ContentBlockBackgroundView>();
        area?.GiveWay();
        area?.Island.GetAllInChildren<Breathing>().ForEach(static guest => guest.Plan(Act.Rejoice, 0));
    }
}

/// <summary>What is seen at a building site before the building stands there.</summary>
/// <param name="steps">The last work, after which the building comes.</param>
/// <param name="raise">Gives the wall its height. It is told which share of the needed levels is won.</param>
/// <param name="knocking">The work after any other win.</param>
public sealed class BuildingWork(BaseCommand[] steps, Action<float> raise, ScenarioBase knocking) : Component
{
    private float? _won;

    public BaseCommand[] Steps => steps;

    /// <summary>Shows how far the work is. The player sees the hammer at work only if that has changed.</summary>
    public void GoOn(float won)
    {
        if (won == _won)
            return;
        raise(won);
        if (_won != null)
            knocking.ExecuteSafe();
        _won = won;
    }
}
