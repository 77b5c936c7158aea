using System.Numerics;
using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Players;
using Nelvora.Game.Presentation.Sounds;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Modules.InviteFriends.View;

/// <summary>The face of a friend who has joined. It appears, and flies to where it counts.</summary>
public sealed class InviteFriendsAvatarComponent : Component
{
    private const float Size = 168;

    private readonly AvatarDisplayer _avatarImage = new(Size);
    private readonly SceneObject _face;

    public InviteFriendsAvatarComponent() => Group(Size, Size, _face = _avatarImage.At(0, 0).SceneObject.Off()).With(this);

    /// <summary>The backend tells that somebody has joined, not who.</summary>
    public void ShowSomebody() => _avatarImage.Initialize(CredentialsUtils.RandomizeIconId(), null, frameIndex: 0);

    /// <param name="goal">From the face's own place.</param>
    /// <param name="secondsToSee">Before it sets out.</param>
    public async Task PlayScenarioAsync(Vector2 goal, float secondsToSee, CancellationToken token)
    {
        _face.Active = true;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.GiftSound, 0, false);
        await Pop(_face).Execute();
        await Wait.Seconds(secondsToSee, token);
        Fade(_face, 0.3f, seconds: 0.45f, from: 1).Execute().Forget();
        await Move(_face, goal.X, goal.Y, seconds: 0.45f).Execute();
        _face.Active = false;
    }
}
