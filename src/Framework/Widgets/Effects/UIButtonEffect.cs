/*
 * Connects the four button events to abstract handlers, from OnCreate until OnDestroy, so a
 * subclass only decides how Target reacts.
 */
namespace Korvo.UIComponents.Effects;

/// <summary>Follows the presses of the button on its object.</summary>
[Requires(typeof(UIButton))]
public abstract class UIButtonEffect : Component
{
    /// <summary>What changes. None: the button's own object.</summary>
    [Authored] public SceneObject? m_GameObjectToEffect;

    protected UIButton m_Button = null!;

    /// <summary>
    /// Usable only once the base OnCreate has filled in a missing m_GameObjectToEffect, so
    /// overrides call the base before they touch Target.
    /// </summary>
    protected Transform Target => m_GameObjectToEffect!.Transform;

    protected override void OnCreate()
    {
        m_Button = Get<UIButton>()!;
        m_Button.ButtonCancelResponse += OnButtonCancel;
        m_Button.ButtonDownResponse += OnButtonDown;
        m_Button.ButtonFiredResponse += OnButtonFire;
        m_Button.ButtonUpResponse += OnButtonUp;
        m_GameObjectToEffect ??= Owner;
    }

    protected override void OnDestroy()
    {
        // Mirrors OnCreate, so the button keeps no reference to a destroyed effect.
        m_Button.ButtonCancelResponse -= OnButtonCancel;
        m_Button.ButtonDownResponse -= OnButtonDown;
        m_Button.ButtonFiredResponse -= OnButtonFire;
        m_Button.ButtonUpResponse -= OnButtonUp;
    }

    protected abstract void OnButtonCancel();

    protected abstract void OnButtonDown();

    protected abstract void OnButtonFire();

    protected abstract void OnButtonUp();
}
