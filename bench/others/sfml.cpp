// The same scenes as GraphicsBench, drawn with SFML: CPU time a frame.
#include <SFML/Graphics.hpp>
#include <cstdio>
#include <ctime>
#include <functional>
#include <string>
#include <vector>

struct Flight {
    sf::Sprite sprite;
    sf::Vector2f from, to;
    float time = 0, there;
};

int main() {
    const std::string resources = "build/resources";
    sf::RenderWindow window(sf::VideoMode(64, 36), "");
    sf::Texture sheet;
    sheet.loadFromFile(resources + "/sheets/cards_1.png");
    sheet.setSmooth(true);
    sf::Font font;
    font.loadFromFile(resources + "/pinvoke/adviceall_west.ttf");
    const auto measure = [&](const char* name, std::function<void()> frame) {
        for (int i = 0; i < 5; i++) {
            window.clear();
            frame();
            window.display();
        }
        const int frames = 200;
        const clock_t begun = clock();
        for (int i = 0; i < frames; i++) {
            window.clear();
            frame();
            window.display();
        }
        std::printf("SFML %-24s %8.0f us\n", name, double(clock() - begun) * 1e6 / CLOCKS_PER_SEC / frames);
    };
    {
        sf::RenderWindow screen(sf::VideoMode(1280, 720), "");
        sf::Texture sky;
        sky.loadFromFile(resources + "/sheets/skies_1.png");
        sky.setSmooth(true);
        sf::Sprite land(sky), card(sheet, sf::IntRect(240, 0, 180, 276));
        land.setScale(1280.f / 1695, 720.f / 960);
        card.setScale(0.5f, 0.5f);
        clock_t begun = 0;
        for (int f = -2; f < 20; f++) {
            if (f == 0) begun = clock();
            screen.clear();
            screen.draw(land);
            for (int i = 1; i <= 500; i++) {
                card.setPosition(float(i * 37 % 1180) + 5, float(i * 91 % 580) + 1);
                screen.draw(card);
            }
            screen.display();
        }
        std::printf("SFML %-24s %8.0f us\n", "pixels", double(clock() - begun) * 1e6 / CLOCKS_PER_SEC / 20);
        window.setActive(true);
    }
    std::vector<Flight> flights;
    for (int i = 0; i < 10000; i++) {
        Flight f{sf::Sprite(sheet, sf::IntRect(i % 4 * 184 + 240, 0, 100, 100)),
                 {float(i * 37 % 1280), float(i * 91 % 720)},
                 {float(i * 53 % 1280), float(i * 17 % 720)},
                 0,
                 1 + float(i % 7) / 7};
        flights.push_back(f);
    }
    measure("sprites", [&] {
        for (auto& f : flights) {
            f.time += 1 / 60.f;
            if (f.time >= f.there) f.time -= f.there, std::swap(f.from, f.to);
            f.sprite.setPosition(f.from + (f.to - f.from) * (f.time / f.there));
            window.draw(f.sprite);
        }
    });
    for (const float edge : {0.f, 3.f}) {
        std::vector<sf::Text> texts;
        for (int i = 0; i < 2000; i++) {
            texts.emplace_back("12,450", font, 30);
            texts.back().setOutlineThickness(edge);
            texts.back().setPosition(float(i % 10) * 120, float(i / 10 % 12) * 60);
        }
        int number = 10000;
        measure(edge > 0 ? "changing texts, outlined" : "changing texts", [&] {
            for (auto& t : texts) {
                t.setString(std::to_string(++number));
                window.draw(t);
            }
        });
    }
}
