using Levels;
using Modules.LiveEvent.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>
/// Celebrates an area whose prize the player has just claimed: its lights go on in the evening, and its inhabitants feast and bring the prize.
/// </summary>
public sealed partial class AreaFeastPopup : PopupViewBase, IPopupDataInitializable<ClaimedPack>, IPressTarget
{
    private bool _hasCoins;

    [Inject]
    public void Receive(IPlayerCredentialsService credentials)
    {
        // The player's own animal stands on the island.
        if (credentials.IsEntered())
            _bearers.SceneObject.GiveWay(credentials.GetPlayerIconId());
    }

    public void Initialize(ClaimedPack claimed)
    {
        var look = IslandLook.Of(claimed.Pack.Scenery);
        _place.Add(Pieces.AreaSky(look.AtDusk));
        // Behind the island, and on the ground below the lanterns.
        foreach (var (x, y, size, color) in ((float, float, float, string)[])[
            (0, 120, 1700, "A0561C"), (-400, -680, 900, "B08400"), (400, -680, 900, "B08400")])
        {
            var glow = Pieces.Glow(size).At(x, y);
            glow.Tint = Color.Hex(color);
            _light.Add(glow.SceneObject);
        }
        _place.Add(_light.Off());
        _island.Add(AreaScenery.AtDusk(AreaScenery.Of(look)));
        _lights = _island.GetAllInChildren<AreaGain>(includeInactive: true).Find(static gain => gain.Lights != null);
        _lights?.IsThere = false;
        _name.SetLocalization(claimed.Pack.Id, claimed.Pack.Id);
        if (claimed.Pack.NextBlockUnlockLevel == 0)
            _done.SetLocalization("All levels complete!", "All levels complete!");
        _bearers.SetRewards(claimed.Pack.Rewards);
        _hasCoins = RewardsUtil.GetCoinsAmount(claimed.Pack.Rewards) > 0;
        _purse.Begin(claimed.Coins);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!IsLeaving)
            Haste.Begin();
    }

    public void OnPointerUp(PointerEvent pointer) { }

    public override void Close()
    {
        Haste.End();
        base.Close();
    }
}
