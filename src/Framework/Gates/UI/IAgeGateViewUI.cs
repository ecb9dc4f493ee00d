namespace KorvoStudios.AgeGates.UI;

/// <summary>The frame around a gate: its ways out, and what of it shows.</summary>
public interface IAgeGateViewUI
{
    Action? CloseButtonAction { get; set; }
    bool ShowChallengeMessage { get; set; }
    bool ShowCloseButton { get; set; }
    bool ShowLeavingAppDisclaimer { get; set; }
    bool FullScreenCloseButtonEnabled { get; set; }
    bool ShowTitle { get; set; }
}

public interface IAgeGateKeypad
{
    /// <summary>With what the key stands for, and what is written on it, if that is anything else.</summary>
    Action<string, string>? ButtonReleased { get; set; }

    Action? OKButtonReleased { get; set; }
    Action? ResetInputButtonReleased { get; set; }

    /// <summary>Only a keyboard has it.</summary>
    Action? BackspacePressed { get; set; }

    bool IsInteractable { get; set; }
    bool EnableResetInputButton { get; set; }
    bool EnableOkButton { get; set; }
}

/// <summary>The texts of a gate. An empty one hides its line.</summary>
public interface IAgeGateLabels
{
    string ChallengePrompt { get; set; }
    string Title { get; set; }
    string TopTitle { get; set; }
    string MiddleTitle { get; set; }
    string BottomTitle { get; set; }
    string UserInput { get; set; }
}
