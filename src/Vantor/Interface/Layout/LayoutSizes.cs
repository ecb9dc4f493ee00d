/*
 * Merges what the enabled layout elements on one object ask for along one axis, deciding each of
 * the three lengths on its own, and lifts preferred to at least min so that callers can use the
 * two as a range.
 */
namespace Vantor;

/// <summary>What the elements on an object say together about one direction.</summary>
public readonly record struct LayoutSizes(float Min, float Preferred, float Flexible)
{
    public static LayoutSizes Of(Rectangle area, LayoutAxis axis)
    {
        bool isWide = axis == LayoutAxis.Horizontal;
        float min = Find(area, isWide ? static e => e.MinWidth : static e => e.MinHeight);
        float preferred = Find(area, isWide ? static e => e.PreferredWidth : static e => e.PreferredHeight);
        return new(min, Math.Max(min, preferred), Find(area, isWide ? static e => e.FlexibleWidth : static e => e.FlexibleHeight));
    }

    private static float Find(Rectangle area, Func<ILayoutElement, float> read)
    {
        float found = 0f;
        int priority = int.MinValue;
        var components = area.Owner.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (!components[i].Enabled || components[i] is not ILayoutElement element || element.LayoutPriority < priority)
                continue;
            float value = read(element);
            // No opinion leaves the priority as it was, so a LayoutElement at -1 doesn't hide a
            // group's 240 on the same object; set to 80, it wins.
            if (value < 0f)
                continue;
            found = element.LayoutPriority > priority ? value : Math.Max(found, value);
            priority = element.LayoutPriority;
        }
        return found;
    }
}
