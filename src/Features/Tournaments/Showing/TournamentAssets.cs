/*
 * Turns an event's theme into the assets its views need, either from addressable names that ship
 * with the game or from remote bundles registered by URL. Both ways go through one shared step,
 * which sets the five main assets and returns those it found as a list. The optional assets are
 * set only from a theme. Until one of the two has run, the asset properties are null and the list
 * of tutorial parts is empty.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The look of an event: the bundles of its theme, or what ships with the game.</summary>
public sealed class TournamentAssets(IRemoteBundlesService bundles)
{
    /// <summary>
    /// Take looks for parts 1 to 3 and no further, so a theme with a fourth part needs a higher
    /// number here.
    /// </summary>
    private const int StreakQuestFtueStepsAmount = 3;

    public IAsset? PopupAsset { get; private set; }
    public IAsset? JoinPopupAsset { get; private set; }
    public IAsset? EndRoundPopupAsset { get; private set; }
    public IAsset? IconAsset { get; private set; }
    public IAsset? InfoAsset { get; private set; }
    public IAsset? AreYouSureAsset { get; private set; }
    public IAsset? AreYouSureV2Asset { get; private set; }
    public IAsset? PreLevelAsset { get; private set; }

    /// <summary>The background of levels while the player climbs in a streak quest.</summary>
    public IAsset? LeaderboardBackgroundAsset { get; private set; }
    public List<IAsset> FtueParts { get; private set; } = [];

    /// <returns>Loads the assets without which the event can't be displayed.</returns>
    public List<IAsset> TakeBuiltIn() =>
        TakeMain(static name => new AddressableAsset("EGTAssets" + name), static name => new AddressableAsset("EGTAssets" + name));

    /// <returns>Loads the assets without which the event can't be displayed. A missing one is an error.</returns>
    public List<IAsset> Take(List<LiveOpThemeAssetData> theme, bool needsEndPopup)
    {
        // Comes first, so that a missing required asset throws before the optional ones below are
        // touched. When no end popup is needed, a missing one gives null instead of an exception.
        var main = TakeMain(Required, needsEndPopup ? Required : Find);
        AreYouSureAsset = Find(TournamentLiveOpConst.AreYouSure);
        AreYouSureV2Asset = Find(LiveOpConst.ARE_YOU_SURE_V2);
        PreLevelAsset = Find(TournamentLiveOpConst.PreLevel);
        LeaderboardBackgroundAsset = FindIn(LiveOpConst.Popup, LiveOpConst.Background);
        // The names end in _01, _02 and _03, and all belong to one bundle. Nulls are dropped, so
        // without that bundle the list is empty.
        FtueParts = [.. Enumerable.Range(1, StreakQuestFtueStepsAmount)
            .Select(step => FindIn(TournamentLiveOpConst.Ftue, $"{TournamentLiveOpConst.Ftue}_0{step}")).OfType<IAsset>()];
        return main;

        IAsset Required(string name) => Find(name) ?? throw new KeyNotFoundException($"AssetBundle: {name} is null");
        // For these assets the bundle and the asset inside it share a name. Where they differ, as
        // with the background inside the popup's bundle, FindIn is called directly.
        IAsset? Find(string name) => FindIn(name, name);
        IAsset? FindIn(string bundle, string name) =>
            theme.Find(asset => asset.Name == bundle) is { Url: { Length: > 0 } url } ? bundles.Register(url).GetAsset(name) : null;
    }

    private List<IAsset> TakeMain(Func<string, IAsset> find, Func<string, IAsset?> findEndPopup)
    {
        // Finds all five before assigning any, so an exception leaves the previous set whole.
        var (popup, join, end, icon, info) =
            (find(LiveOpConst.Popup), find(TournamentLiveOpConst.IntroPopup),
                findEndPopup(TournamentLiveOpConst.EndPopup), find(LiveOpConst.Icon), find(LiveOpConst.Info));
        PopupAsset = popup;
        JoinPopupAsset = join;
        EndRoundPopupAsset = end;
        IconAsset = icon;
        InfoAsset = info;
        // The end popup is added only when found, so the list has four or five entries and no
        // nulls.
        return end == null ? [popup, join, icon, info] : [popup, join, icon, info, end];
    }
}
