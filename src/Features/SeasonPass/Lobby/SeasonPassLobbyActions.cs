using Nelvora.Game.GameLoop.Environment;
using Quillfen.Nelvora.ActionSequencer;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>After a level, points fly to the badges of all passes.</summary>
public sealed class SeasonPassLobbyActions(INelvoPassIconService icons) : ILobbyActionSource
{
    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority) =>
        icons.IconControllers.Count == 0
            ? []
            : [new NelvoPassBadgeAccumulationAction(icons.IconControllers.Min(static icon => icon.Priority), icons)];
}

public sealed class NelvoPassBadgeAccumulationAction(int priority, INelvoPassIconService icons)
    : RunTaskGameAction(() => Task.WhenAll(icons.IconControllers.ToArray().Select(static icon => icon.ShowLobbyAnimation())), priority),
    IBadgeAndPopupActionHandler
{
    public HandlerKind HandlerKind => HandlerKind.Badge;
    public string EventName => "NelvoPassV2";
    public override bool ShouldBlockFlow => false;

    public bool HasNewVisualUpdate() => true;
}
