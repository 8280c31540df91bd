// The scenes of ours.cpp, drawn with SFML.
#include <SFML/Graphics.hpp>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <functional>
#include <string>
#include <vector>

struct Flight {
    sf::Sprite sprite;
    sf::Vector2f from, to;
    float time = 0, there;
};

int main(int, char** words) {
    const std::string what = words[1];
    const int frames = std::atoi(words[2]);
    const bool crowd = what == "crowd";
    sf::RenderWindow window(crowd || what == "pixels" ? sf::VideoMode(1280, 720) : sf::VideoMode(64, 36), "");
    sf::Texture sheet, sky;
    sheet.loadFromFile("build/others/card.png");
    sheet.setSmooth(true);
    sf::Font font;
    font.loadFromFile("build/resources/pinvoke/adviceall_west.ttf");
    std::function<void()> draw;

    if (what == "pixels") {
        sky.loadFromFile("build/others/land.png");
        sky.setSmooth(true);
        sf::Sprite land(sky), card(sheet);
        land.setScale(1280.f / 1695, 720.f / 960);
        card.setScale(0.5f, 0.5f);
        draw = [&window, land, card]() mutable {
            window.draw(land);
            for (int i = 1; i <= 500; i++) {
                card.setPosition(float(i * 37 % 1180) + 5, float(i * 91 % 580) + 1);
                window.draw(card);
            }
        };
    } else if (crowd || what == "sprites") {
        const int side = crowd ? 100 : 36;
        std::vector<Flight> flights;
        for (int i = 0; i < 10000; i++) {
            flights.push_back({sf::Sprite(sheet, sf::IntRect(i % 4 * 20, 0, side, side)),
                               {float(i * 37 % 1280), float(i * 91 % 720)},
                               {float(i * 53 % 1280), float(i * 17 % 720)},
                               0,
                               1 + float(i % 7) / 7});
        }
        draw = [&window, flights]() mutable {
            for (auto& f : flights) {
                f.time += 1 / 60.f;
                if (f.time >= f.there) f.time -= f.there, std::swap(f.from, f.to);
                f.sprite.setPosition(f.from + (f.to - f.from) * (f.time / f.there));
                window.draw(f.sprite);
            }
        };
    } else {
        std::vector<sf::Text> texts;
        for (int i = 0; i < 2000; i++) {
            texts.emplace_back("12,450", font, 30);
            texts.back().setOutlineThickness(what == "outlined" ? 3 : 0);
            texts.back().setPosition(float(i % 10) * 120, float(i / 10 % 12) * 60);
        }
        draw = [&window, texts, number = 10000]() mutable {
            for (auto& t : texts) {
                t.setString(std::to_string(++number));
                window.draw(t);
            }
        };
    }

    clock_t begun = 0;
    for (int i = -5; i < frames; i++) {
        if (i == 0) begun = clock();
        window.clear();
        draw();
        window.display();
    }
    std::printf("%.0f\n", double(clock() - begun) * 1e6 / CLOCKS_PER_SEC / frames);
}
