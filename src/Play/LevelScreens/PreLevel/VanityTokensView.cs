/*
 * Shows how many island tokens a win of the next level pays. The holder is hidden at the start and
 * shown only once texts and reward are set, so each early return leaves it hidden. The island
 * event is optional, while the difficulty service is required.
 */
using Levels.Difficulty;
using Nelvora.Core;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>The tokens that a win pays for the island.</summary>
public sealed class VanityTokensView(
    SceneObject _vanityTokenHolderObject, LocalizedText _vanityTokenText,
    LocalizedText _vanityTokenTextNumber, RewardsHolderView _vanityTokensRewardsHolder)
    : Component
{
    private IVanityIslandActiveEvent? _island;
    private ILevelDifficultyService _difficulty = null!;

    [Inject]
    public void Construct(ILevelDifficultyService difficulty, IVanityIslandActiveEvent? island = null) =>
        (_difficulty, _island) = (difficulty, island);

    public void UpdateVanityTokensDescription(GameState state, int level)
    {
        _vanityTokenHolderObject.Active = false;
        // The pattern covers both a missing event and one that isn't active.
        if (state != GameState.NORMALSEQUENCE || _island is not { IsActive: true } island)
            return;
        var difficulty = _difficulty.GetLevelDifficultyForProgress();
        // The amount depends on level and difficulty; if the island has none for this pair,
        // nothing is shown.
        if (!island.TryGetLevelTokensReward(level, difficulty, out var tokens))
            return;
        _vanityTokenText.SetLocalization("feature_vanity_pre_level_pop_up_tokens_indication_win", "Win");
        _vanityTokenTextNumber.SetNonLocalizedText($"+{tokens}");
        // The amount isn't passed on here; it goes only into the text above.
        _vanityTokensRewardsHolder.SetRewards(new GenericRewardsData([island.GetEmptyTokenReward()]), default);
        _vanityTokenHolderObject.Active = true;
    }
}
