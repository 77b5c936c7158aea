using Modules.SuperBooster;
using Nelvora.Game.HoleGame.Boosters;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>Tells how many wins the super booster takes, in a text that has a place for it.</summary>
public sealed class SuperBoosterLocalizationSetter(LocalizedText? textToLocalize) : Component
{
    private ISuperBoosterService _superBooster = null!;

    [Inject]
    public void Receive(ISuperBoosterService superBooster) => _superBooster = superBooster;

    protected override void OnStart()
    {
        if (textToLocalize is { LocalizedKey.Length: > 0 } text && _superBooster.GetHandlerByName(SuperBoosterConsts.SuperChameleon) is { } handler)
            text.SetLocalization(text.LocalizedKey, text.SceneObject.Get<Text>()!.Value, handler.GetLevelToActivate());
    }
}
