/*
 * Wraps a badge in a small group and switches it on and off; the count given on activation is
 * ignored, so the constructor's text stays.
 */
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Notifications;

/// <summary>The red dot. Its content never changes.</summary>
public sealed class NotificationRedDotWithCounter : Component
{
    private readonly SceneObject redDotContainer;

    public NotificationRedDotWithCounter(string counter = "!")
    {
        redDotContainer = Badge(counter).Whole;
        Group(54, 54, redDotContainer).With(this);
    }

    public void ActivateAndSetCount(int count) => redDotContainer.Active = true;
    public void Deactivate() => redDotContainer.Active = false;
}
