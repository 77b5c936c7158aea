/*
 * Declares what can be asked about side goals, and a manager that answers the same questions for
 * several controllers. The manager keeps no counts itself: each call goes to the controllers that
 * are enabled at that moment, in the order of the array.
 */
using Modules.HoleGame.Runtime.Data;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Things to collect that don't decide the level.</summary>
public interface IHoleGameSideGoalController
{
    bool Enabled { get; }
    int GetSpecialItemGoal(string itemId);
    HoleGameSpecialItemData? GetSpecialItemData(string itemId);
    int GetSpecialItemCollectedAmount(string itemId);
    List<string> SpecialItemsGoalsIds { get; }
}

public interface IHoleGameSideGoalManager
{
    int GetSpecialItemGoal(string itemId);
    HoleGameSpecialItemData? GetSpecialItemData(string itemId);
    int GetSpecialItemCollectedAmount(string itemId);
    List<string> SpecialItemsGoalsIds { get; }
}

/// <summary>Asks all that count something now. For numbers the first of them answers, whether it knows the item or not.</summary>
public sealed class HoleGameSideGoalManager(IHoleGameSideGoalController[] controllers) : IHoleGameSideGoalManager
{
    /// <summary>
    /// Evaluated lazily, so a controller that goes on or off counts from the next call.
    /// </summary>
    private IEnumerable<IHoleGameSideGoalController> Enabled => controllers.Where(static controller => controller.Enabled);

    public int GetSpecialItemGoal(string itemId) => Enabled.FirstOrDefault()?.GetSpecialItemGoal(itemId) ?? 0;
    public int GetSpecialItemCollectedAmount(string itemId) => Enabled.FirstOrDefault()?.GetSpecialItemCollectedAmount(itemId) ?? 0;
    /// <summary>
    /// Passes over controllers that return null and stops at the first that has data.
    /// </summary>
    public HoleGameSpecialItemData? GetSpecialItemData(string itemId) =>
        Enabled.Select(controller => controller.GetSpecialItemData(itemId)).FirstOrDefault(static data => data != null);
    /// <summary>
    /// A new list for each call, so callers may change it. An id that two controllers share appears
    /// once.
    /// </summary>
    public List<string> SpecialItemsGoalsIds => [.. Enabled.SelectMany(static controller => controller.SpecialItemsGoalsIds).Distinct()];
}
