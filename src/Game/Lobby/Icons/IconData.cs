using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>The lobby's places for icons.</summary>
public enum IconContainerType
{
    LobbyRight = 0,
    LobbyLeft = 1,
    LobbyTop = 2,
    LobbyBottom = 3,
    LobbyBottomLeft = 4,
    LowerMiddle = 5,
}

/// <summary>What a feature says about its icon. Parts of the icon read further interfaces of the same object.</summary>
public interface IIconData
{
    string Id { get; }

    /// <summary>The lower comes first, and gets one of the few visible places.</summary>
    int Priority { get; }
}

/// <summary>Has something for the player.</summary>
public interface IGenericBadgeIndicatorData
{
    BindableProperty<bool>? BadgeIndicatorEnabled { get; }
}

public interface IGenericProgressData
{
    BindableProperty<int> Progress { get; }
    BindableProperty<int> TargetProgress { get; }
}

/// <summary>Shows a countdown; the longest time span stands for something that never ends.</summary>
public interface ITimeData
{
    BindableProperty<TimeSpan> TimeLeft { get; }
}

public interface IDynamicCurrencyData
{
    string DynamicCurrencyName { get; }
}
