using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Nelvora.Game.MiniGames;

/// <summary>Knows whether the things of a small game can be shown. Some of their pictures may come with the event's looks.</summary>
public sealed class MiniGamePictures(IRemoteBundlesService bundles, IAssetManager assets)
{
    private static readonly LogOptions Quiet = new(nameof(MiniGamePictures), LogEnabled: false, "AssetManagement");

    /// <returns>The first of these pictures that isn't known, or null.</returns>
    public static string? FindUnknown(IEnumerable<string?> names) =>
        names.FirstOrDefault(static name => !string.IsNullOrEmpty(name) && !Pieces.HasPicture(name));

    /// <summary>Also looks for them in the event's bundles.</summary>
    public async Task<string?> FindMissing(LiveOpThemeData? theme, IReadOnlyCollection<string?> names)
    {
        foreach (var url in (theme?.ClientAssets ?? []).Select(static asset => asset.Url).Distinct())
        {
            if (FindUnknown(names) is not { } unknown)
                break;
            // A bundle makes all its pictures known as soon as something is loaded from it.
            if (!string.IsNullOrEmpty(url))
                assets.Release((await assets.LoadAssetAsync<Sprite>(bundles.Register(url).GetAsset(unknown), Quiet)).Result);
        }
        return FindUnknown(names);
    }
}
