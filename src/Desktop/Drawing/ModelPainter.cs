/*
 * Draws each 3D view into a texture of its own and skips the views whose picture is still right.
 * Draw compares every view with what was last drawn at the same position in the list; for one that
 * differs it renders a blurred shadow map if the lighting has shadows, and then the models in four
 * passes. The shadow targets, shaders and uploaded models are shared by all views, so views are
 * finished one after the other. Draw with no views gives up the targets and models, which later
 * calls must be able to fill again.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Brambello.Engine.Drawing;
using Silk.NET.OpenGL;

namespace Brambello.Desktop.Drawing;

/// <summary>Renders the models of each view to the view's texture, unless that shows them already.</summary>
internal sealed class ModelPainter(GL gl, TextureUploads textures) : IDisposable
{
    private const int ShadowSide = 768, LargestSide = 4096;

    /// <summary>Units from the middle of the shadow map to its edge.</summary>
    private const float ShadowReach = 26;

    /// <summary>
    /// What one position in the list of views showed last, with the target that holds its picture.
    /// </summary>
    private sealed class Drawn(GL gl)
    {
        public readonly Target Target = new(gl, hasDepth: true);
        public readonly List<PlacedModel> Models = [];
        public (ModelView? View, Sight Sight, Viewport Area, float Limit) Last;
    }

    private readonly ShaderProgram toy = new(gl, ModelShaders.Vertex, ModelShaders.Toy), ground = new(gl, ModelShaders.Vertex, ModelShaders.Ground);
    private readonly ShaderProgram shadow = new(gl, ModelShaders.ShadowVertex, ModelShaders.Shadow);
    private readonly ShaderProgram blur = new(gl, ModelShaders.WholeTargetVertex, ModelShaders.Blur);
    private readonly Target hardShadows = new(gl, hasDepth: false), softShadows = new(gl, hasDepth: false);
    private readonly ModelUploads models = new(gl);
    private readonly List<Drawn> drawn = [];
    /// <summary>
    /// The blur draws a triangle without any vertex buffer, but OpenGL's core profile still wants a
    /// vertex array bound.
    /// </summary>
    private readonly uint noVertices = gl.GenVertexArray();
    private int calls;

    /// <summary>The upper limit for the fineness that a camera asks for.</summary>
    public float FinenessLimit { get; set; } = float.MaxValue;

    /// <summary>
    /// True for no views at all, and false as soon as a view has no picture yet or an outdated one.
    /// </summary>
    public bool Shows(ReadOnlySpan<ModelView> views, Viewport area)
    {
        for (int i = 0; i < views.Length; i++)
            if (i >= drawn.Count || !Shows(drawn[i], views[i], area))
                return false;
        return true;
    }

    /// <summary>Returns how many draw calls it took. The framebuffer that was in use before is then in use again.</summary>
    public int Draw(ReadOnlySpan<ModelView> views, Viewport area)
    {
        calls = 0;
        if (views.IsEmpty)
            Free();
        // Comes before the early return, so unused models are also freed in frames that draw
        // nothing.
        models.FreeUnused();
        if (Shows(views, area))
            return 0;

        uint before = (uint)gl.GetInteger(GetPName.DrawFramebufferBinding);
        for (int i = 0; i < views.Length; i++)
        {
            // The index grows by one at a time, so adding a single entry is always enough.
            if (i == drawn.Count)
                drawn.Add(new(gl));
            if (!Shows(drawn[i], views[i], area))
                Draw(drawn[i], views[i], area);
        }

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, before);
        return calls;
    }

    public void Dispose()
    {
        Free();
        gl.DeleteVertexArray(noVertices);
        foreach (var shader in (ShaderProgram[])[toy, ground, shadow, blur])
            shader.Dispose();
    }

    private void Free()
    {
        foreach (var each in drawn)
            each.Target.Dispose();
        drawn.Clear();
        models.Dispose();
        hardShadows.Dispose();
        softShadows.Dispose();
    }

    /// <summary>
    /// Compares the placed models by value, so a model that was moved or tinted anew makes the view
    /// draw again, and so does a new FinenessLimit.
    /// </summary>
    private bool Shows(Drawn drawn, ModelView view, Viewport area) =>
        drawn.Last == (view, view.Sight, area, FinenessLimit) && view.Models.SequenceEqual(CollectionsMarshal.AsSpan(drawn.Models));

    private void Draw(Drawn into, ModelView view, Viewport area)
    {
        var sight = view.Sight;
        into.Last = (view, sight, area, FinenessLimit);
        into.Models.Clear();
        // A copy is needed: compared with its own list, a view that changed its models in place
        // would always seem up to date.
        into.Models.AddRange(view.Models);
        // Textures are brought up to date before the passes, which bind their handles.
        foreach (ref readonly var each in view.Models)
            textures.Update(each.Model.Texture);

        var toShadow = ToShadow(sight);
        if (sight.Lighting.Shadows)
            DrawShadows(view, toShadow);
        // The longer side never exceeds LargestSide: an area of 2048 by 1024 with a fineness of 3
        // is held to 2, which gives 4096 by 2048. An empty area still gets one pixel.
        float fineness = Math.Min(Math.Min(sight.Fineness, FinenessLimit), (float)LargestSide / Math.Max(area.Width, area.Height));
        into.Target.Begin(Math.Max(1, (int)(area.Width * fineness)), Math.Max(1, (int)(area.Height * fineness)));
        // The view only borrows this texture; the target owns it and deletes it in Free.
        view.Texture.Handle = into.Target.Texture;
        view.Texture.Uploaded();

        Light(toy, sight, toShadow, gloss: 0.07f);
        Light(ground, sight, toShadow, gloss: 0);
        // Without shadows the map isn't redrawn and may still hold those of another view, so the
        // shade is set to zero.
        ground.Set("shade", sight.Lighting.Shadows ? new Vector4(0.33f, 0.22f, 0.16f, 0) : default);
        // The 1 is the texture unit that the shadow map is bound to next. Unit 0 must be active
        // again afterwards, as DrawAll binds each model's texture to the active unit.
        ground.Set("shadows", 1);
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(softShadows.Texture);
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        // Toys first: the ground that they hide is then not shaded at all.
        gl.Disable(EnableCap.Blend);
        DrawAll(view, toy, seeThrough: false);
        DrawAll(view, ground, seeThrough: false);
        // See-through models come after all solid ones, so that they blend with what is behind
        // them. Films go before toys here, the reverse of the solid passes, so that a see-through
        // toy blends over the film below it.
        gl.Enable(EnableCap.Blend);
        DrawAll(view, ground, seeThrough: true);
        DrawAll(view, toy, seeThrough: true);
    }

    private void DrawAll(ModelView view, ShaderProgram shader, bool seeThrough)
    {
        shader.Use();
        // Films lie on each other, and hide nothing.
        if (seeThrough && shader == ground)
            gl.DepthMask(false);
        foreach (ref readonly var each in view.Models)
        {
            // Toys belong to the toy shader and all other surfaces to the ground shader, so the
            // four passes together draw each model exactly once.
            if (each.IsSeeThrough != seeThrough || (each.Surface == Surface.Toy) != (shader == toy))
                continue;

            shader.Set("toWorld", each.ToWorld);
            shader.Set("tint", each.Color);
            gl.BindTexture(each.Model.Texture.Handle);
            models.Draw(each.Model);
            calls++;
        }

        // Restored for every pass, since with depth writes off even the clearing of a depth buffer
        // has no effect.
        gl.DepthMask(true);
    }

    private static void Light(ShaderProgram shader, in Sight sight, in Matrix4x4 toShadow, float gloss)
    {
        var light = sight.Lighting;
        shader.Use();
        shader.Set("toClip", sight.ToClip);
        shader.Set("toShadow", toShadow);
        shader.Set("eye", sight.Eye.Origin.AsVector4());
        shader.Set("rays", light.Direction.AsVector4());
        shader.Set("sun", light.Sun);
        shader.Set("ambient", light.Ambient);
        shader.Set("haze", light.Haze);
        shader.Set("hazeRange", light.HazeRange.AsVector4());
        shader.Set("gloss", new Vector4(gloss));
    }

    /// <summary>Draws the shadow map: all toys, projected to the ground along the sun's rays, and then blurred.</summary>
    private void DrawShadows(ModelView view, in Matrix4x4 toShadow)
    {
        hardShadows.Begin(ShadowSide, ShadowSide);
        gl.Disable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
        shadow.Use();
        foreach (ref readonly var each in view.Models)
        {
            if (each.Surface != Surface.Toy)
                continue;

            // Vectors are rows here, so the left matrix applies first: from the model to the
            // world, then to the shadow map.
            shadow.Set("toShadow", each.ToWorld * toShadow);
            shadow.Set("tint", each.Color);
            models.Draw(each.Model);
            calls++;
        }

        softShadows.Begin(ShadowSide, ShadowSide);
        blur.Use();
        gl.BindTexture(hardShadows.Texture);
        gl.BindVertexArray(noVertices);
        // One triangle covers the whole target; its corners can come only from the vertex number,
        // as no buffer supplies them.
        gl.DrawArrays(PrimitiveType.Triangles, first: 0, count: 3);
        calls++;
    }

    /// <summary>From the world to -1..1 around what the camera looks at. It moves by whole pixels, or the shadows' edges would crawl.</summary>
    private static Matrix4x4 ToShadow(in Sight sight)
    {
        // 52 units over 768 pixels, or about 0.068 units a pixel.
        const float pixel = 2 * ShadowReach / ShadowSide;
        var (rays, level) = (sight.Lighting.Direction, sight.Lighting.Level);
        // The point where the view ray meets the ground's level. The clamp keeps it within 52
        // units of the eye when the camera looks almost level or away from the ground.
        var middle = sight.Eye.At(Math.Clamp(sight.Eye.DistanceTo(new(Vector3.UnitY, -level)), 0, 2 * ShadowReach));
        middle = (Vector3.Round(middle / pixel) * pixel) with { Y = level };
        // How far a shadow shifts per unit of height. The lower bound of 0.2 keeps a low sun from
        // stretching shadows without end.
        var slant = rays / Math.Max(-rays.Y, 0.2f);
        // Maps (x, y, z) to (x + y * slant.X, z + y * slant.Z, 0). With rays of (0.6, -0.8, 0) the
        // slant is 0.75, so a point 2 above the ground lands 1.5 further along x. Depth is lost,
        // which is why the shadow map is drawn without a depth test.
        var flatten = new Matrix4x4(1, 0, 0, 0, slant.X, slant.Z, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1);
        return Matrix4x4.CreateTranslation(-middle) * flatten * Matrix4x4.CreateScale(1 / ShadowReach);
    }
}
