using System.Collections;

namespace KorvoStudios.Extensions;

public static class BehaviourExtensions
{
    public static StoppableCoroutine StartStoppableCoroutine(this Component self, IEnumerator enumerator, bool isPausable = true)
        => new(self, enumerator, isPausable);

    /// <inheritdoc cref="GameObjectExtensions.GetComponentInParent{T}(SceneObject)"/>
    public static T? GetComponentInParent<T>(this Component self) where T : Component => self.Owner.GetComponentInParent<T>();
}
