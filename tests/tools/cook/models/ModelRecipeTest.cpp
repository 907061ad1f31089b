/*
 * Takes model recipes from text to mesh bytes and checks each stage. A snippet of blocks goes
 * through Build into a Shape, whose volume, triangle looks and coarser meshes are then measured.
 * The last two tests feed in damaged bytes and faulty text, which have to be refused.
 */
#include "tools/cook/models/Coarsening.h"
#include "tools/cook/models/ModelBook.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

Shape Build(const std::string& blocks) {
    ModelBook book;
    book.Read(
        RecipeLine::Split("colour body ff0000 wood 804000\n= cube\nbox body size=1\n= it\n" + blocks, "test.txt"));
    return book.Build("it", book.Colors(), 0);
}

} // namespace

TEST(ModelRecipe, BlocksAreClosedAndFaceOutwards) {
    // The volumes are those of the facets, not of ideal round bodies: n=4 around a radius of 1 is
    // a square of area 2, so the lathe of height 3 holds 6 and the tube of length 5 holds 10. The
    // row of 2, the ring of 3 and the mirror make 12 boxes. A scale of -2 mirrors the cube, yet
    // its volume must stay positive, so its faces have to be turned back.
    const std::pair<const char*, float> volumes[] = {
        {"box wood size=1,2,3", 6},
        {"box wood size=2 r=.5", 6.47f},
        {"slab wood w=2 : 0,0 0,2 1,2 1,1 2,1 2,0", 6}, // concave, and clockwise
        {"slab wood w=1 : 0,0,1 2,0,1 2,2,1 0,2,1", 3}, // rounded to twelve corners
        {"lathe wood n=4 : 1,0 1,3", 6},                // lids
        {"lathe wood n=4 : 1,0 2,0 2,1 1,1 1,0", 6},    // a ring
        {"tube wood r=1 n=4 : 0,0,0 3,4,0", 10},
        {"blob wood size=2 fine=3", 4.15f},
        {"box wood size=1,2,1 lean=.5,1", 1.75f},
        {"box wood size=1 at=2,0,0 row=2,0,0,2 ring=3 mir", 12},
        {"use cube scale=-2 turn=10,20,30", 8},
    };
    for (const auto& [recipe, volume] : volumes) {
        Shape shape = Build(recipe);
        shape.Move([](Vec3 corner) { return corner + Vec3(5, 7, 3); }); // a hole would now change the volume
        EXPECT_NEAR(shape.SignedVolume(), volume, 0.02f * volume) << recipe;
    }
}

TEST(ModelRecipe, TheLastVertexOfATriangleCarriesItsLook) {
    const Shape shape = Build("box body*.5 size=1 r=.1\nuse cube body=00ff00 at=0,2,0\nbox wood size=1 hull");
    const MeshData mesh = shape.Drawn().ToMesh();
    // Hull faces count in shape.faces but aren't drawn, so the wood of the third block must not
    // turn up below.
    EXPECT_EQ(mesh.indices.size(), 3 * (shape.faces.size() - shape.Solid().faces.size()));
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const MeshVertex &a = mesh.vertices[mesh.indices[i]], &b = mesh.vertices[mesh.indices[i + 1]],
                         &last = mesh.vertices[mesh.indices[i + 2]];
        const Vec3 normal = glm::normalize(Cross(b.position - a.position, last.position - a.position));
        EXPECT_GT(Dot(normal, Vec3(last.normal[0], last.normal[1], last.normal[2])), 125);
        EXPECT_EQ(last.slot, ColorSlot::Body);
        // Half the light of 255 is 186 and not 128, as 255 * 0.5^(1/2.2) shows. The cube two
        // higher swaps the body colour but keeps its slot.
        EXPECT_EQ(last.color,
                  (last.position.y < 1.5f ? std::array<uint8_t, 3>{186, 0, 0} : std::array<uint8_t, 3>{0, 255, 0}));
    }
}

TEST(ModelRecipe, ACoarserMeshHasFewerTrianglesAndStraysNoFurtherThanItSays) {
    const MeshFile ball = WithCoarser(Build("blob wood size=2 fine=4").ToMesh());
    ASSERT_FALSE(ball.coarser.empty());
    std::size_t triangles = ball.whole.indices.size();
    for (const auto& [error, mesh] : ball.coarser) {
        EXPECT_LT(mesh.indices.size(), triangles);
        triangles = mesh.indices.size();
        // The ball has a radius of 1 around the origin, so a vertex's length tells how far it has
        // strayed.
        for (const MeshVertex& vertex : mesh.vertices)
            EXPECT_NEAR(Length(vertex.position), 1, error + 0.05f);
    }
    EXPECT_TRUE(WithCoarser(Build("blob wood size=40 fine=4").ToMesh()).coarser.empty());
}

TEST(ModelRecipe, ADamagedMeshIsRefused) {
    const MeshData cube = Build("use cube").ToMesh();
    const std::string bytes = MeshFile{cube, {{0.1f, cube}}}.Write();
    EXPECT_TRUE(MeshFile::Read(bytes));
    // Every shorter prefix must fail, even one that ends just before the coarser mesh.
    for (size_t size = 0; size < bytes.size(); ++size)
        EXPECT_FALSE(MeshFile::Read(bytes.substr(0, size)));
    EXPECT_FALSE(MeshFile::Read(bytes.substr(0, bytes.size() - 1) + '\x7f')); // an index beyond the vertices
}

TEST(ModelRecipe, MistakesNameTheirLine) {
    // The value in scael=ffffff is a valid colour, so it is the unknown name that must be refused.
    for (const char* line : {"cone wood", "box teak size=1", "box wood", "box wood size=1,2",
                             "box wood size=1 trun=0,9,0", "box wood size=x", "lathe wood n=2 : 1,0 1,1",
                             "tube wood r=1 : 0,0,0", "use nothing", "use it", "use cube scael=ffffff", "= cube"})
        EXPECT_THAT([&] { Build(line); }, testing::ThrowsMessage<RecipeError>(testing::StartsWith("test.txt:5: ")))
            << line;
}
