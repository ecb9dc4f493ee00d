/*
 * Sets an object's scale, place and collider from authored values, picked by the screen's
 * proportions. OnCreate applies them unless told not to; ApplyProperties and CopyPropertiesFrom do
 * so on demand, and all of them end in FitTo, where the local function Choose picks one of three
 * values. The values are set and not multiplied, so applying them again does not add up.
 */
namespace Framework;

/// <summary>Another scale, place and touch box for each class of screen: long phones, 3 : 2 phones, those with little memory, all others.</summary>
public sealed class iPhoneProperties : Component
{
    /// <summary>
    /// Has to be a constant, because Choose uses it in a pattern.
    /// </summary>
    public const float IPHONE_5_RATIO = HardwareManager.RATIO_IPHONE5;

    /// <summary>
    /// While this is off the scales below are ignored; hasiPhonePosition does the same for the
    /// places.
    /// </summary>
    [Authored] public bool hasiPhoneScale;
    [Authored] public bool hasiPhonePosition;
    /// <summary>
    /// Zero stands for not set: iphoneScale is then used on low-end devices too. The place below
    /// follows the same rule.
    /// </summary>
    [Authored] public Vector3 iphoneLowResScale;
    [Authored] public Vector3 iphoneLowResPosition;
    [Authored] public Vector3 iphoneScale;
    [Authored] public Vector3 iphonePosition;
    /// <summary>
    /// For screens whose ratio is at least IPHONE_5_RATIO, low-end or not.
    /// </summary>
    [Authored] public Vector3 iphoneHDScale;
    [Authored] public Vector3 iphoneHDPosition;
    [Authored] public Vector3 iPadScale;
    [Authored] public Vector3 iPadPosition;

    /// <summary>Replaces the object's collider by a box.</summary>
    [Authored] public bool addCollider;
    [Authored] public bool specifyColliderProperties;
    [Authored] public Vector3 iPhoneColliderCenterPosition;
    [Authored] public Vector3 iPhoneColliderSize;
    [Authored] public Vector3 iPhoneHDColliderCenterPosition;
    [Authored] public Vector3 iPhoneHDColliderSize;
    [Authored] public Vector3 iPadColliderCenterPosition;
    [Authored] public Vector3 iPadColliderSize;
    [Authored] public Vector3 iPadHDColliderCenterPosition;
    [Authored] public Vector3 iPadHDColliderSize;

    [Authored] public bool doNotApplyPropertiesOnAwake;

    protected override void OnCreate()
    {
        if (!doNotApplyPropertiesOnAwake)
            ApplyProperties();
    }

    public void ApplyProperties() => FitTo(ScreenFacts.Real);

    public void FitTo(ScreenFacts screen)
    {
        // Has an effect only at 3 : 2, since it merely decides which value Choose gets for that
        // class. The two named models count as ordinary even when they are low-end.
        bool isLowRes = screen.IsLowEnd && !screen.Model.Contains("iPhone4", StringComparison.Ordinal) && !screen.Model.Contains("iPod4", StringComparison.Ordinal);
        if (hasiPhoneScale)
            Transform.LocalScale = Choose(iphoneHDScale, isLowRes && iphoneLowResScale != Vector3.Zero ? iphoneLowResScale : iphoneScale, iPadScale);
        if (hasiPhonePosition)
            Transform.LocalPosition = Choose(iphoneHDPosition, isLowRes && iphoneLowResPosition != Vector3.Zero ? iphoneLowResPosition : iphonePosition, iPadPosition);
        // The order matters: the collider is replaced even if no properties are specified. An
        // object without a collider gets no box, and the rest is skipped.
        if (addCollider && iPhoneLoader.ReplaceCollider(Owner) is { } box && specifyColliderProperties)
        {
            // Overwrites the whole size, including the depth that ReplaceCollider has just set.
            box.Size = Choose(iPhoneHDColliderSize, iPhoneColliderSize, iPadColliderSize);
            box.Center = Choose(iPhoneHDColliderCenterPosition, iPhoneColliderCenterPosition, iPadColliderCenterPosition);
        }

        // The ratio is long side by short side, so turning the device changes nothing. The middle
        // case asks for equality and is no range: a ratio between the two constants gets the last
        // value, as does one below 3 : 2.
        Vector3 Choose(Vector3 longPhone, Vector3 phone, Vector3 other) => screen.Ratio switch
        {
            >= IPHONE_5_RATIO => longPhone,
            HardwareManager.RATIO_3_2 => phone,
            _ => other,
        };
    }

    public void CopyPropertiesFrom(iPhoneProperties other)
    {
        (hasiPhoneScale, hasiPhonePosition) = (other.hasiPhoneScale, other.hasiPhonePosition);
        (iphoneLowResScale, iphoneLowResPosition) = (other.iphoneLowResScale, other.iphoneLowResPosition);
        (iphoneScale, iphonePosition) = (other.iphoneScale, other.iphonePosition);
        (iphoneHDScale, iphoneHDPosition) = (other.iphoneHDScale, other.iphoneHDPosition);
        (iPadScale, iPadPosition) = (other.iPadScale, other.iPadPosition);
        (addCollider, specifyColliderProperties) = (other.addCollider, other.specifyColliderProperties);
        (iPhoneColliderCenterPosition, iPhoneColliderSize) = (other.iPhoneColliderCenterPosition, other.iPhoneColliderSize);
        (iPhoneHDColliderCenterPosition, iPhoneHDColliderSize) = (other.iPhoneHDColliderCenterPosition, other.iPhoneHDColliderSize);
        (iPadColliderCenterPosition, iPadColliderSize) = (other.iPadColliderCenterPosition, other.iPadColliderSize);
        (iPadHDColliderCenterPosition, iPadHDColliderSize) = (other.iPadHDColliderCenterPosition, other.iPadHDColliderSize);
        // Takes effect at once, even with doNotApplyPropertiesOnAwake set; that flag is not copied
        // and keeps its own value here.
        ApplyProperties();
    }
}
