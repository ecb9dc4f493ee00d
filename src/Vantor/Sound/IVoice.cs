namespace Vantor;

/// <summary>What the mixer adds up. Skipping and mixing answer false when the voice is through and can be forgotten.</summary>
internal interface IVoice
{
    /// <summary>The filter that it goes through, if any.</summary>
    FilterLane? Lane { get; }

    /// <summary>Lets time pass without a sound.</summary>
    bool Skip(long count);

    /// <summary>Adds the sound to what is already in the buffer.</summary>
    bool Mix(Span<float> stereo);
}
