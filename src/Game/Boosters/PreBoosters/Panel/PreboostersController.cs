/*
 * Shows the row of pre-boosters from which a player picks before a level, and decides whether it
 * appears at all. PreboostersController makes one view controller for each kind and puts their
 * views into one group, beside a second group that is shown while the toggle is off. OnActivate
 * shows at most one of the two, and only for the new one does it activate the controllers and let
 * PreBoosterButtonsHolder order the views. Construct must have supplied the configuration before
 * OnActivate reads the toggle, and OnDeactivate unregisters the controllers' events.
 */
using FeatureToggles.Runtime;
using Nelvora.Core;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.Prebooster;

/// <summary>What a player may take along into a normal level.</summary>
public sealed class PreboostersController : Component
{
    public const float Height = 312;

    private readonly List<PreboosterViewController> _preboosterViewControllers;
    private readonly SceneObject _newPreboostersParent, _oldPreboostersParent = Group(0, 0);
    private readonly PreBoosterButtonsHolder preBoosterButtonsHolder;
    private IConfigDefaultsService _configDefaultsService = null!;

    public PreboostersController()
    {
        _preboosterViewControllers = [.. PreboosterInventoryService.Kinds.Select(static kind => new PreboosterViewController(kind))];
        var row = Row(22);
        foreach (var controller in _preboosterViewControllers)
            row.Add(controller.SceneObject);
        // The holder gets a list of its own, so sorting it leaves _preboosterViewControllers in
        // the order of Kinds.
        preBoosterButtonsHolder = row.Add(new PreBoosterButtonsHolder([.. _preboosterViewControllers.Select(static controller => controller.View)]));
        _newPreboostersParent = Group(896, Height, row.Bottom(0));
        Group(896, Height, _newPreboostersParent, _oldPreboostersParent).With(this);
    }

    /// <summary>False before levels for which no pre-boosters can be chosen.</summary>
    public bool HasAny => _newPreboostersParent.Active;

    [Inject]
    public void Construct(IConfigDefaultsService configDefaultsService) => _configDefaultsService = configDefaultsService;

    public void OnActivate(GameState gameStateToBeOpened)
    {
        var isNew = _configDefaultsService.GetToggle("pre_boosters_system");
        var isNormal = gameStateToBeOpened == GameState.NORMALSEQUENCE;
        // Outside NORMALSEQUENCE both groups are hidden; within it the toggle picks exactly one.
        _newPreboostersParent.Active = isNormal && isNew;
        _oldPreboostersParent.Active = isNormal && !isNew;
        if (!_newPreboostersParent.Active)
            return;
        foreach (var controller in _preboosterViewControllers)
            controller.OnActivate();
        preBoosterButtonsHolder.SortPreBoosterViewsBasedOnUnlockLevel();
    }

    /// <summary>Used by the gallery: the player has some of each booster, except for the last one.</summary>
    public void ShowExample()
    {
        _newPreboostersParent.Active = true;
        foreach (var (index, controller) in _preboosterViewControllers.Index())
        {
            controller.View.OnActivate(index, 15);
            // With three kinds the amounts are 2, 3 and 4, and the flags of the states below are
            // true, true and false.
            controller.View.UpdateAmount(index + 2);
            controller.View.UpdateState(new("Amount", index < _preboosterViewControllers.Count - 1));
        }
    }

    public void OnDeactivate()
    {
        foreach (var controller in _preboosterViewControllers)
            controller.UnregisterEvents();
    }
}

/// <summary>The first that a player gets stands first.</summary>
public sealed class PreBoosterButtonsHolder(List<PreboosterView> preBoosterViews) : Component
{
    public void SortPreBoosterViewsBasedOnUnlockLevel()
    {
        // List.Sort promises no order among equal unlock levels, so only distinct levels give a
        // fixed row.
        preBoosterViews.Sort(static (a, b) => a.UnlockLevel.CompareTo(b.UnlockLevel));
        for (var i = 0; i < preBoosterViews.Count; i++)
            preBoosterViews[i].SceneObject.SiblingIndex = i;
    }
}
