/*
 * Tests helpers that work on a scene object and its relatives: finding a component above it,
 * setting its size in the world, and changing materials below it. Small hierarchies are built in a
 * test engine, with disabled or inactive members where the helpers treat these specially.
 */
namespace Game;

public class SceneObjectExtensionTests
{
    private sealed class Mark : Component;

    [Fact]
    public void A_component_is_looked_for_above_the_object()
    {
        using var engine = new TestEngine();
        var top = new SceneObject("Top");
        var middle = new SceneObject("Middle", top);
        var leaf = new SceneObject("Leaf", middle);
        leaf.Add<Mark>();
        // The leaf's own Mark doesn't count; the search begins at its parent.
        Assert.Null(leaf.GetComponentInParent<Mark>());

        var disabled = middle.Add(new Mark { Enabled = false });
        // A disabled component is passed over in the middle of the chain but accepted on the
        // outermost object, as the next lines show. An enabled one that is nearer wins over it.
        Assert.Null(leaf.GetComponentInParent<Mark>());
        var outermost = top.Add(new Mark { Enabled = false });
        Assert.Same(outermost, leaf.GetComponentInParent<Mark>());
        disabled.Enabled = true;
        Assert.Same(disabled, leaf.GetComponentInParent<Mark>());
        Assert.Same(disabled, middle.GetOrAddComponent<Mark>());
        // The third parent lies above Top and is null, which the extension method reports by
        // itself.
        Assert.Throws<ArgumentNullException>(() => leaf.Parent!.Parent!.Parent!.GetOrAddComponent<Mark>());
    }

    [Fact]
    public void A_size_in_the_world_is_reached_below_any_parent()
    {
        using var engine = new TestEngine();
        var parent = new SceneObject("Parent") { Transform = { LocalScale = new(2f, 0f, 1f) } };
        var child = new SceneObject("Child", parent);
        child.Transform.SetLossyScale(new(3f, 3f, 3f));
        // The wanted size is divided by the parent's: 3 / 2 is 1.5 and 3 / 1 is 3. The parent's
        // zero can't be divided by, and that axis gets 1.
        Assert.Equal(new(1.5f, 1f, 3f), child.Transform.LocalScale);
    }

    [Fact]
    public void Only_the_meant_materials_change_and_nobody_elses()
    {
        using var engine = new TestEngine();
        var old = new Shader("Old", Effects.None);
        var glossy = new Shader("Glossy", Effects.Shine);
        var shared = new Material(old);
        var root = new SceneObject("Root");
        var hidden = new SceneObject("Hidden", root) { IsActive = false };
        var renderer = hidden.Add(new SpriteRenderer { SharedMaterial = shared });

        root.ReplaceShader(old, glossy);
        // The renderer is glossy by now, so this finds no old shader and must change nothing.
        root.ReplaceShader(old, Shader.Plain);
        root.ChangeShaderMainColorAlpha(0.5f);
        Assert.Equal((glossy, 0.5f), (renderer.Material.Shader, renderer.Material.Color.A));
        // The renderer works on its own copy, so the shared material keeps its shader and full
        // alpha.
        Assert.Equal((old, 1f), (shared.Shader, shared.Color.A));
    }
}
