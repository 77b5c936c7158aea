using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Screens.Widgets;

/// <summary>For animations that change a text or its look.</summary>
public sealed class TextEventAnimator(Text? m_text) : Component
{
    public void ChangeText(string? text)
    {
        if (m_text != null && text != null)
            m_text.Value = text;
    }

    public void ChangeMaterial(TextStyle? material)
    {
        if (m_text != null && material is { } style)
            m_text.Style = style;
    }
}
